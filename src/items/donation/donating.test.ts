import { expect, test } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { ItemIndex } from '../things/ItemConst'
import { change, gearRow, item, itemAt, load, useItems } from '../things/items.fixture'
import { donatable, Gifts, leftToday } from './donating'
import { MOST_PIECES, NORMAL, TRIPLE } from './rules'

useItems()

/** Sets the table of equipment: the points for each piece; 0 for one that isn't accepted. */
const setPoints = (points: Record<string, number>) =>
  DataManager.setTable(
    'EquipCfg',
    Object.entries(points).map(([id, donate]) => [id, gearRow(id, donate ? { donate } : {})]),
  )

test('pieces are chosen until they have enough points, and forgotten when they leave the bag', () => {
  setPoints({ A: 400, B: 300, C: 0 })
  load(item('A', 0), item('A', 1), item('B', 2), item('B', 3), item('C', 4))
  const gifts = new Gifts()
  expect(donatable()).toHaveLength(4)
  expect(gifts.give(NORMAL)).toBe('积分不足, 无法捐献')
  expect(gifts.toggle(itemAt(0))).toBeUndefined()
  expect(gifts.toggle(itemAt(1))).toBeUndefined()
  gifts.toggle(itemAt(2))
  expect(gifts.score).toBe(1100)
  expect(gifts.toggle(itemAt(3))).toBe('捐献积分已满!')
  expect(gifts.give(TRIPLE)).toBe('充值任意金额可领取')
  change({ removeList: [{ container: ItemIndex.packge, slot: 1 }] })
  gifts.tidy()
  expect(gifts.score).toBe(700)
  expect(gifts.items.map(({ currentIndexY }) => currentIndexY)).toEqual([0, 2])
  // a second tap takes the choice back
  gifts.toggle(itemAt(0))
  expect(gifts.score).toBe(300)
})

test('refuses a sixteenth piece', () => {
  setPoints({ A: 1 })
  const slots = Array.from({ length: MOST_PIECES + 1 }, (_, slot) => slot)
  load(...slots.map(slot => item('A', slot)))
  const gifts = new Gifts()
  const errors = slots.map(slot => gifts.toggle(itemAt(slot)))
  expect(errors.at(-1)).toBe('最多选择15个装备')
})

test("today's donations are subtracted from those of a day", () => {
  DataManager.setTable('ConstCfg', [['juanXianCount', { id: 'juanXianCount', value: 3 }]])
  GameAPI.setPlayerValue(ATT.net_equipJuanXianCount, 2)
  expect(leftToday()).toBe(1)
})
