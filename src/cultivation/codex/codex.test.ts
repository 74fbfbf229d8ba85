import { beforeEach, expect, test, vi } from 'vitest'
import { useGameTables } from '../../../content/tables.fixture'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { ItemIndex } from '../../items/things/ItemConst'
import { type Item, stock } from '../../items/things/stock'
import { SelfData } from '../../world/player/SelfData'
import { Choice } from './Choice'
import {
  checkTuJianJiHuoByCfg,
  checkTuJianQiangHuaByCfg,
  checkTuJianTiQu,
  isMissed,
  TuJianManager,
  totalsOf,
} from './TuJianManager'

const thing = (id: string, count: number, realId = id): Item =>
  ({ id, count, realId, currentIndexX: ItemIndex.packge, currentIndexY: 0 }) as Item
const carry = (...items: Item[]) => {
  stock.itemsInfo[ItemIndex.packge] = items
}

beforeEach(() => {
  useGameTables()
  GameAPI.selfData = Object.assign(new SelfData(), { level: 46 })
  TuJianManager.setTuJianData([])
  carry()
})

test('shows the grades that match the player’s level', () => {
  const ranks = () => TuJianManager.fifltShowData().map(([card]) => card?.rank)
  GameAPI.me.level = 44
  expect(ranks()).toEqual([1])
  GameAPI.me.level = 250
  expect(ranks()).toEqual([1, 2, 3, 4, 5])
})

test('lights the red dot while a card can be raised or strengthened, and keeps copies until the highest level', () => {
  const [[card] = []] = TuJianManager.fifltShowData()
  if (!card) throw new Error('there are no cards')
  const { id } = card
  const has = (lv: number, slv: number) => TuJianManager.setTuJianData([{ id, lv, strength: slv }])
  const state = () => ({
    canRaise: checkTuJianJiHuoByCfg(card),
    canStrengthen: checkTuJianQiangHuaByCfg(card),
    needsCopies: isMissed(card),
  })
  expect(state()).toMatchObject({ canRaise: false, canStrengthen: false })
  carry(thing(id, 1), thing('301201', 9999))
  expect(state()).toMatchObject({ canRaise: true, canStrengthen: false })
  has(2, 9)
  expect(state()).toEqual({ canRaise: false, canStrengthen: true, needsCopies: true })
  carry(thing(id, 999), thing('301201', 9999))
  has(TuJianManager.getTuJianIsMaxLv(id), 10)
  expect(state()).toEqual({ canRaise: false, canStrengthen: false, needsCopies: false })
})

test('sums what all cards of a grade give at first, or what the owned ones give now', () => {
  const group = [{ id: 'a' }, { id: 'b' }] as never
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
  clock.mockReturnValue(66_000)
  expect(TuJianManager.timeLeft(soul)).toBe(0)
  expect(checkTuJianTiQu(soul)).toBe(true)
})

test('chosen items stay chosen with their new count until they leave the bag', () => {
  const [wolf, fox, owl] = [thing('a', 1), thing('b', 2), thing('c', 3)]
  let bag = [wolf, fox]
  const choice = new Choice(() => bag, 2)
  expect(choice.tick(wolf)).toBe(true)
  expect(choice.tick(fox)).toBe(true)
  expect(choice.tick(owl)).toBe(false)
  bag = [thing('b', 9), owl]
  expect(choice.items.map(({ id, count }) => [id, count])).toEqual([['b', 9]])
  choice.add(bag)
  expect(choice.items).toHaveLength(2)
  expect(choice.tick(owl)).toBe(true)
  expect(choice.items.length).toBe(1)
})
