import { expect, test } from 'vitest'
import { put } from '../../core/tables.fixture'
import { fillNow } from '../../engine/needs'
import { itemManager } from '../../needs/itemManager'
import { getLingBaoSuitDataByItemIds } from './queries'

const worn: Record<string, number | undefined> = {}
fillNow(itemManager, { lingBaoLv: slot => worn[slot] })

test('a spirit-treasure suit needs all its slots and counts at the lowest level', () => {
  const suit = (equipLevel: number) => ({ buwei: ['0', '1'], equipLevel })
  put('EquipBaseSuitCfg', suit(1), suit(2))
  Object.assign(worn, { 0: 2, 1: undefined })
  expect(getLingBaoSuitDataByItemIds({ putSpace: 0 })).toBeUndefined()
  worn[1] = 1
  expect(getLingBaoSuitDataByItemIds({ putSpace: 0 })?.equipLevel).toBe(1)
  expect(getLingBaoSuitDataByItemIds({ putSpace: 5 })).toBeUndefined()
})
