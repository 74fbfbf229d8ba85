import { beforeEach, expect, test, vi } from 'vitest'
import { ESSENCE } from '../../../content/cultivation/codex'
import { useGameTables } from '../../../content/tables.fixture'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { ItemIndex } from '../../items/things/ItemConst'
import { type Item, stock } from '../../items/things/stock'
import { SelfData } from '../../world/player/SelfData'
import { Choice } from './Choice'
import {
  checkTuJianJiHuoByCfg,
  checkTuJianQiangHuaByCfg,
  checkTuJianTiQu,
  MOST_STRENGTH,
  needsCopies,
  TuJianManager,
  totalsOf,
} from './TuJianManager'

/** A stack in the bag. */
const stack = (id: string, count: number): Item =>
  ({ id, count, realId: id, currentIndexX: ItemIndex.packge, currentIndexY: 0 }) as Item
const carry = (...items: Item[]) => {
  stock.itemsInfo[ItemIndex.packge] = items
}

beforeEach(() => {
  useGameTables()
  // the codex opens at level 45
  GameAPI.selfData = Object.assign(new SelfData(), { level: 46 })
  TuJianManager.setTuJianData([])
  carry()
})

test('always shows the first grade, and further ones from the level in their rows on', () => {
  const ranks = () => TuJianManager.fifltShowData().map(([card]) => card?.rank)
  const secondGrade = rows('TuJianCfg').find(({ rank }) => rank === 2)
  const [, secondFrom = 0] = secondGrade?.conditions ?? []
  GameAPI.me.level = secondFrom - 1
  expect(ranks()).toEqual([1])
  GameAPI.me.level = secondFrom
  expect(ranks()).toEqual([1, 2])
  GameAPI.me.level = 250
  expect(ranks()).toEqual([1, 2, 3, 4, 5])
})

test('a card is raised by copies and strengthened by essence, until it is at its highest level', () => {
  const [[card] = []] = TuJianManager.fifltShowData()
  if (!card) throw new Error('there are no cards')
  const { id } = card
  const own = (levels: { lv: number; strength: number }) => TuJianManager.setTuJianData([{ id, ...levels }])
  const state = () => ({
    canRaise: checkTuJianJiHuoByCfg(card),
    canStrengthen: checkTuJianQiangHuaByCfg(card),
    needsCopies: needsCopies(card),
  })
  expect(state()).toMatchObject({ canRaise: false, canStrengthen: false })

  // the first copy unlocks the card, which can be strengthened only after that
  carry(stack(id, 1), stack(ESSENCE, 9999))
  expect(state()).toMatchObject({ canRaise: true, canStrengthen: false })

  // the third level costs more than one copy
  own({ lv: 2, strength: MOST_STRENGTH - 1 })
  expect(state()).toEqual({ canRaise: false, canStrengthen: true, needsCopies: true })

  carry(stack(id, 999), stack(ESSENCE, 9999))
  own({ lv: TuJianManager.getTuJianIsMaxLv(id), strength: MOST_STRENGTH })
  expect(state()).toEqual({ canRaise: false, canStrengthen: false, needsCopies: false })
})

test('sums what all cards of a grade give at first, or what the owned ones give now', () => {
  const group = [{ id: 'a' }, { id: 'b' }] as never
  // "1,2" is a range, and "6#7#8" has a value for each job: the player is a warrior, who gets the first
  const rowOf = (id: string) =>
    ({ magics: ['x', 'y'], magicsPars: id === 'a' ? ['1,2', '5'] : ['3,4', '6#7#8'] }) as never
  expect(totalsOf(group, rowOf)).toEqual([
    ['x', 'y'],
    [[4, 6], 11],
  ])
  TuJianManager.setTuJianLv({ id: 'b', lv: 1 })
  expect(totalsOf(group, rowOf)).toEqual([
    ['x', 'y'],
    [[3, 4], 6],
  ])
})

test('a soul is ready when its remaining time has passed on the client’s clock', () => {
  const clock = vi.spyOn(ServerTimeUtils, 'clientTime', 'get').mockReturnValue(5_000)
  const soul = { surplusTime: 60_000 } as never
  TuJianManager.setTuLianHuaData({ list: [soul], buycount: 0, count: 0 })
  expect(TuJianManager.timeLeft(soul)).toBe(60_000)
  expect(checkTuJianTiQu(soul)).toBe(false)
  clock.mockReturnValue(5_000 + 60_000)
  expect(TuJianManager.timeLeft(soul)).toBe(0)
  expect(checkTuJianTiQu(soul)).toBe(true)
})

test('chosen items stay chosen with their new count until they leave the bag', () => {
  const [wolf, fox, owl] = [stack('wolf', 1), stack('fox', 2), stack('owl', 3)]
  let bag = [wolf, fox]
  const choice = new Choice(() => bag)
  choice.add(bag)
  bag = [stack('fox', 9), owl]
  expect(choice.items.map(({ id, count }) => [id, count])).toEqual([['fox', 9]])
})

test('no more items can be chosen than the limit, until one is ticked a second time', () => {
  const [wolf, fox, owl] = [stack('wolf', 1), stack('fox', 2), stack('owl', 3)]
  const limit = 2
  const choice = new Choice(() => [wolf, fox, owl], limit)
  expect(choice.tick(wolf)).toBe(true)
  expect(choice.tick(fox)).toBe(true)
  expect(choice.tick(owl)).toBe(false)
  expect(choice.items).toEqual([wolf, fox])

  expect(choice.tick(wolf)).toBe(true)
  expect(choice.items).toEqual([fox])
  choice.add([wolf, fox, owl])
  expect(choice.items).toEqual([fox, wolf])
})
