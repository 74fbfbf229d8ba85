import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { materials, pieceId, stones, unappraisedId } from '../../../content/forging/godly'
import { materialOf } from '../../../content/materials'
import { useGameTables } from '../../../content/tables.fixture'
import { GameAPI } from '../../core/GameAPI'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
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

/** The first workshop. */
const first = 'm1011068'
const divine = (place: number, star: number, bore = 0, gemId = '') => ({
  star,
  bore,
  gemId,
  realId: `p${place}${star}`,
})

test("each workshop lists its two slots with the values for the player's level", () => {
  expect(GodEquipManager.getDatasByNpcid(first).map(({ place, level }) => [place, level])).toEqual([
    [0, 100],
    [1, 100],
  ])
  expect(GodEquipManager.getNpcIdByMapIndex(3)).toBe('m1031011')
  expect(GodEquipManager.getMapIndexByNpcId('m1031011')).toBe(3)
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
  load(item(unappraisedId(4, true), 0), item(materials.appraisal.id, 1))
  expect(whereDue(Work.APPRAISE)).toBe(3)
  expect(isDueAt(Work.APPRAISE, first)).toBe(false)
})

test('a piece with seven stars can be drilled, and a piece with a hole can hold a better gem', () => {
  load(item(pieceId(0), 0, divine(0, 6)), item(materials.drill.id, 1), item(stones[0].id, 2))
  const dueWork = () => [Work.DRILL, Work.SET_GEM].filter(work => isDueAt(work, first))
  expect(dueWork()).toEqual([])
  load(item(pieceId(0), 0, divine(0, 7)), item(materials.drill.id, 1), item(stones[0].id, 2))
  expect(dueWork()).toEqual([Work.DRILL])
  expect(piecesOf(0).map(canDrill)).toEqual([true])
  load(item(pieceId(0), 0, divine(0, 7, 1)), item(stones[0].id, 2))
  expect(dueWork()).toEqual([Work.SET_GEM])
  // a gem for a hole that has one must be better
  const isDue = ([set, spare]: [number, number]) => {
    load(item(pieceId(0), 0, divine(0, 7, 1, stones[set]?.id)), item(stones[spare]?.id ?? '', 2))
    return isDueAt(Work.SET_GEM, first)
  }
  expect(isDue([0, 1])).toBe(false)
  expect(isDue([0, 3])).toBe(true)
  expect(isDue([3, 0])).toBe(false)
  load(item(stones[0].id, 2))
  expect(isDueAt(Work.SET_GEM, first)).toBe(false)
  change({ addList: [item(pieceId(1), 1, divine(1, 9, 1), 11)] })
  expect(isDueAt(Work.SET_GEM, first)).toBe(true)
})
