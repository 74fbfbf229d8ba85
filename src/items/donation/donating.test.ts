import { expect, test } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { change, item, itemAt, load, useItems } from '../things/items.fixture'
import { donatable, Gifts, leftToday } from './donating'
import { NORMAL, TRIPLE } from './rules'

useItems()

test('pieces are chosen until they have enough points, and forgotten when they leave the bag', () => {
  const gear = (itemId: string, donate?: number) =>
    [
      itemId,
      {
        itemId,
        name: itemId,
        quality: 0,
        iconId: '',
        typeMain: 2,
        otherIndex: 2,
        putSpace: 2,
        itemLv: 1,
        ...(donate && { donate }),
      },
    ] as const
  DataManager.setTable('EquipCfg', [gear('A', 400), gear('B', 300), gear('C')])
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
  change({ removeList: [{ container: 0, slot: 1 }] })
  gifts.tidy()
  expect(gifts.score).toBe(700)
  expect(gifts.items.map(({ currentIndexY }) => currentIndexY)).toEqual([0, 2])
  gifts.toggle(itemAt(0))
  expect(gifts.score).toBe(300)
})

test('refuses a sixteenth piece', () => {
  DataManager.setTable('EquipCfg', [
    [
      'A',
      {
        itemId: 'A',
        name: 'A',
        quality: 0,
        iconId: '',
        typeMain: 2,
        otherIndex: 2,
        putSpace: 2,
        itemLv: 1,
        donate: 1,
      },
    ],
  ])
  load(...Array.from({ length: 16 }, (_, slot) => item('A', slot)))
  const gifts = new Gifts()
  expect(Array.from({ length: 16 }, (_, slot) => gifts.toggle(itemAt(slot))).at(-1)).toBe('最多选择15个装备')
  DataManager.setTable('ConstCfg', [['juanXianCount', { id: 'juanXianCount', value: 3 }]])
  GameAPI.setPlayerValue(ATT.net_equipJuanXianCount, 2)
  expect(leftToday()).toBe(1)
})
