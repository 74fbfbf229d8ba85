import { afterEach, beforeEach, expect, test } from 'vitest'
import { useGameTables } from '../../../content/tables.fixture'
import { ProtoId } from '../../../protocol/ids'
import { EventUtils } from '../../core/EventUtils'
import { receive, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { item, load, useItems } from '../../items/things/items.fixture'
import { SULTTYPE, suitOf } from '../bonus/suits'
import { starsOf } from '../enchant/stars'
import forging from './feature'
import { canRaise, type Raised } from './slots'
import { tracks } from './tracks'

useItems()
useFeatures(forging)

const lists = ['strenList', 'jinglianList', 'juexingList', 'zhuZaiList', 'cuilianList'] as const
const raised: Raised[] = []
let stopListening = () => {}
beforeEach(() => {
  useGameTables()
  for (const list of lists)
    GameAPI.me[list] = [2, 4, 8, 12, 24, 29].map(weidu => ({ weidu, lvs: Array(12).fill(0) }))
  raised.length = 0
  stopListening = EventUtils.instance.on('SLOT_RAISED', result => raised.push(result))
})
afterEach(() => stopListening())

test.each([
  [ProtoId.S_556, 2, 'strenList'],
  [ProtoId.S_557, 2, 'jinglianList'],
  [ProtoId.S_557, 4, 'jinglianList'],
  [ProtoId.S_557, 29, 'jinglianList'],
  [ProtoId.S_558, 8, 'juexingList'],
  [ProtoId.S_559, 12, 'cuilianList'],
  [ProtoId.S_560, 2, 'zhuZaiList'],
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
  receive(ProtoId.S_556, { container: 2, slot: 3, lv: 7 }, 5)
  receive(ProtoId.S_556, { container: 3, slot: 3, lv: 7 })
  expect(raised).toEqual([])
  expect(GameAPI.me.strenList[0]?.lvs[3]).toBe(0)
})

test('a slot has a red dot when the player has enough stones for a sure success', () => {
  const { strengthening, enchanting } = tracks
  const setLevels = (level: number) => GameAPI.me.strenList[0]?.lvs.fill(level)
  const stones = (count: number, ...others: ReturnType<typeof item>[]) =>
    load(item('251001', 0, { count }), item('261107', 1, { count: 9 }), ...others)
  GameAPI.me.money = 1_000_000
  stones(3)
  setLevels(5)
  // it takes four stones, and eight for a weapon
  expect(canRaise(strengthening, 2)).toBe(false)
  stones(4)
  expect(canRaise(strengthening, 2)).toBe(true)
  expect(canRaise(strengthening, 0)).toBe(false)
  stones(8)
  expect(canRaise(strengthening, 0)).toBe(true)
  GameAPI.me.money = 0
  expect(canRaise(strengthening, 2)).toBe(false)
  GameAPI.me.money = 1_000_000
  stones(999)
  setLevels(24)
  expect(canRaise(strengthening, 2)).toBe(false)

  expect(canRaise(enchanting, 2)).toBe(false)
  stones(1, item('E132', 2, {}, 2))
  expect(canRaise(enchanting, 2)).toBe(true)
})

test.each([
  [0, '0000000000'],
  [1, '1000000000'],
  [10, '1111111111'],
  [11, '2111111111'],
  [15, '2222211111'],
  [20, '2222222222'],
  [21, '2111111111'],
])('at level %i the stars are %s', (level, stars) => expect(starsOf(level).join('')).toBe(stars))

test('the bonus for all slots depends on the lowest one', () => {
  const stagesFor = (...levels: number[]) => {
    GameAPI.me.zhuZaiList = [{ weidu: 2, lvs: levels }]
    const { now, next } = suitOf(SULTTYPE.zhuzai, 2)
    return [now?.lv, next?.lv, next?.count]
  }
  expect(stagesFor(3, 5, 5, 4, 3, 6, 3, 9, 3, 3)).toEqual([3, 4, 5])
  expect(stagesFor(...Array(10).fill(0))).toEqual([undefined, 1, 0])
  expect(stagesFor(...Array(10).fill(25))).toEqual([25, undefined, undefined])
})
