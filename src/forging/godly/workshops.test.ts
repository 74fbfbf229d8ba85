import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { materials, pieceId, stones, unappraisedId } from '../../../content/forging/godly'
import { materialOf } from '../../../content/materials'
import { useGameTables } from '../../../content/tables.fixture'
import { GameAPI } from '../../core/GameAPI'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { ItemIndex } from '../../items/things/ItemConst'
import { change, item, load, useItems } from '../../items/things/items.fixture'
import { GodEquipManager } from './GodEquipManager'
import { canDrill, isDueAt, piecesOf, Work, whereDue } from './workshops'

useItems()
beforeEach(() => {
  useGameTables()
  vi.spyOn(SysOpenManager.instance, 'isOpenById').mockReturnValue(true)
  Object.assign(GameAPI.me, { level: 100, money: 1e9 })
})
afterEach(() => vi.restoreAllMocks())

/** The smiths of the first and the third workshop. */
const FIRST = 'm1011068'
const THIRD = 'm1031011'

/** A piece of divine gear for a slot. With a `gem`, even an empty one, it has a hole. */
const divine = (
  place: number,
  { star, gem, container }: { star: number; gem?: string; container?: ItemIndex },
) => item(pieceId(place), place, { star, bore: gem === undefined ? 0 : 1, gemId: gem ?? '' }, container)
const EMPTY = ''

test("each workshop lists its two slots with the values for the player's level", () => {
  const { level } = GameAPI.me
  expect(GodEquipManager.getDatasByNpcid(FIRST)).toMatchObject([
    { place: 0, level },
    { place: 1, level },
  ])
  expect(GodEquipManager.getNpcIdByMapIndex(3)).toBe(THIRD)
  expect(GodEquipManager.getMapIndexByNpcId(THIRD)).toBe(3)
})

test('a hint leads to the last workshop for whose work the player has everything', () => {
  load()
  for (const work of [Work.MAKE, Work.APPRAISE, Work.DRILL, Work.SET_GEM]) expect(whereDue(work)).toBe(0)
  load(
    item(materials.blueprint.id, 0),
    item(materials.crystal.id, 1, { count: 2 }),
    item(materialOf('so_shenzhuang1'), 2, { count: 9 }),
  )
  // these materials are enough for the first three workshops
  expect(whereDue(Work.MAKE)).toBe(3)
  // each workshop has two slots, so that the third one has the slots 4 and 5
  const isSecret = true
  load(item(unappraisedId(4, isSecret), 0), item(materials.appraisal.id, 1))
  expect(whereDue(Work.APPRAISE)).toBe(3)
  expect(isDueAt(Work.APPRAISE, FIRST)).toBe(false)
})

test('a piece with seven stars can be drilled, and then needs a gem', () => {
  const drill = item(materials.drill.id, 1)
  const gem = item(stones[0].id, 2)
  const dueWork = () => [Work.DRILL, Work.SET_GEM].filter(work => isDueAt(work, FIRST))
  load(divine(0, { star: 6 }), drill, gem)
  expect(dueWork()).toEqual([])
  load(divine(0, { star: 7 }), drill, gem)
  expect(dueWork()).toEqual([Work.DRILL])
  expect(piecesOf(0).map(canDrill)).toEqual([true])
  load(divine(0, { star: 7, gem: EMPTY }), gem)
  expect(dueWork()).toEqual([Work.SET_GEM])
})

test('a gem can be set into an empty hole, or in place of one of lower quality', () => {
  const isDue = () => isDueAt(Work.SET_GEM, FIRST)
  const isDueFor = ({ inPiece, inBag }: { inPiece: string; inBag: string }) => {
    load(divine(0, { star: 7, gem: inPiece }), item(inBag, 2))
    return isDue()
  }
  // the first three gems have the same quality, and the next three a higher one
  const [ordinary, otherOrdinary, , superb] = stones.map(({ id }) => id) as [string, string, string, string]
  expect(isDueFor({ inPiece: ordinary, inBag: otherOrdinary })).toBe(false)
  expect(isDueFor({ inPiece: ordinary, inBag: superb })).toBe(true)
  expect(isDueFor({ inPiece: superb, inBag: ordinary })).toBe(false)

  load(item(ordinary, 2))
  expect(isDue()).toBe(false)
  const wornPiece = divine(1, { star: 9, gem: EMPTY, container: ItemIndex.shenzhuang })
  change({ addList: [wornPiece] })
  expect(isDue()).toBe(true)
})
