import { afterEach, beforeEach, expect, test } from 'vitest'
import { highestLevel } from '../../../content/forging/slots'
import { materialOf } from '../../../content/materials'
import { useGameTables } from '../../../content/tables.fixture'
import { ProtoId } from '../../../protocol/ids'
import { EventUtils } from '../../core/EventUtils'
import { receive, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { ItemIndex, ItemPlace } from '../../items/things/ItemConst'
import { item, load, useItems, wornItem } from '../../items/things/items.fixture'
import { SULTTYPE, suitOf } from '../bonus/suits'
import { starsOf } from '../enchant/stars'
import forging from './feature'
import { canRaise, levelsOf, type Raised } from './slots'
import { allTracks, tracks } from './tracks'

useItems()
useFeatures(forging)

/** The slot of the helmet: like most slots, it costs half as much as that of the weapon. */
const HELMET = 2
const lists = ['strenList', 'jinglianList', 'juexingList', 'zhuZaiList', 'cuilianList'] as const
const containers = [...new Set(allTracks.map(({ container }) => container))]
const raised: Raised[] = []
let stopListening = () => {}
beforeEach(() => {
  useGameTables()
  for (const list of lists) GameAPI.me[list] = containers.map(weidu => ({ weidu, lvs: Array(12).fill(0) }))
  raised.length = 0
  stopListening = EventUtils.instance.on('SLOT_RAISED', result => raised.push(result))
})
afterEach(() => stopListening())

test.each([
  // the reply, the container of the raised slot, and the list that has its level
  [ProtoId.S_556, ItemIndex.equip, 'strenList'],
  [ProtoId.S_557, ItemIndex.equip, 'jinglianList'],
  [ProtoId.S_557, ItemIndex.xingzuoEquip, 'jinglianList'],
  [ProtoId.S_557, ItemIndex.lianQi, 'jinglianList'],
  [ProtoId.S_558, ItemIndex.shengqi, 'juexingList'],
  [ProtoId.S_559, ItemIndex.doulihudun, 'cuilianList'],
  [ProtoId.S_560, ItemIndex.equip, 'zhuZaiList'],
] as const)(
  'reply %i for container %i changes only the level of its slot, without any window',
  (id, container, list) => {
    const levels = GameAPI.me[list].find(({ weidu }) => weidu === container)?.lvs
    receive(id, { container, slot: 3, lv: 7 })
    expect(levels?.[3]).toBe(7)
    const others = lists.flatMap(name => GameAPI.me[name].flatMap(({ lvs }) => (lvs === levels ? [] : lvs)))
    expect(others.every(level => level === 0)).toBe(true)
    expect(raised).toMatchObject([{ slot: 3, from: 0, to: 7 }])
  },
)

test('a refusal and a reply for an unknown container change nothing', () => {
  const REFUSED = 5
  receive(ProtoId.S_556, { container: ItemIndex.equip, slot: HELMET, lv: 7 }, REFUSED)
  // no slot of this container can be raised
  receive(ProtoId.S_556, { container: ItemIndex.equipNormal, slot: HELMET, lv: 7 })
  expect(raised).toEqual([])
  expect(levelsOf(tracks.strengthening)?.[HELMET]).toBe(0)
})

test('a slot has a red dot when the player has enough stones for a sure success', () => {
  const { strengthening } = tracks
  const setLevels = (level: number) => levelsOf(strengthening)?.fill(level)
  const setStones = (count: number) => load(item(materialOf('so_qianghua'), 0, { count }))
  GameAPI.me.money = 1_000_000
  // at this level a sure success takes four stones, and eight for the weapon
  setLevels(5)
  setStones(3)
  expect(canRaise(strengthening, HELMET)).toBe(false)
  setStones(4)
  expect(canRaise(strengthening, HELMET)).toBe(true)
  expect(canRaise(strengthening, ItemPlace.WEAPON)).toBe(false)
  setStones(8)
  expect(canRaise(strengthening, ItemPlace.WEAPON)).toBe(true)

  GameAPI.me.money = 0
  expect(canRaise(strengthening, HELMET)).toBe(false)
  GameAPI.me.money = 1_000_000
  setLevels(highestLevel('so_qianghua'))
  setStones(999)
  expect(canRaise(strengthening, HELMET)).toBe(false)
})

test('only a slot with a piece in it can be enchanted', () => {
  const dust = item(materialOf('so_fumo'), 0, { count: 9 })
  load(dust)
  expect(canRaise(tracks.enchanting, HELMET)).toBe(false)
  load(dust, wornItem('E132', HELMET))
  expect(canRaise(tracks.enchanting, HELMET)).toBe(true)
})

test.each([
  // each digit says how often one of the ten stars is lit
  [0, '0000000000'],
  [1, '1000000000'],
  [10, '1111111111'],
  [11, '2111111111'],
  [15, '2222211111'],
  [20, '2222222222'],
  // beyond the highest level the second round begins again
  [21, '2111111111'],
])('at level %i the stars are %s', (level, stars) => expect(starsOf(level).join('')).toBe(stars))

test('the bonus for all slots depends on the lowest one', () => {
  const bonusFor = (levels: number[]) => {
    GameAPI.me.zhuZaiList = [{ weidu: ItemIndex.equip, lvs: levels }]
    const { now, next } = suitOf(SULTTYPE.zhuzai, ItemIndex.equip)
    return { reached: now?.lv, next: next?.lv, slotsAtNext: next?.count }
  }
  const all = (level: number): number[] => Array(10).fill(level)
  expect(bonusFor([3, 5, 5, 4, 3, 6, 3, 9, 3, 3])).toEqual({ reached: 3, next: 4, slotsAtNext: 5 })
  expect(bonusFor(all(0))).toEqual({ reached: undefined, next: 1, slotsAtNext: 0 })
  const top = highestLevel('so_zhuzai')
  expect(bonusFor(all(top))).toEqual({ reached: top, next: undefined, slotsAtNext: undefined })
})
