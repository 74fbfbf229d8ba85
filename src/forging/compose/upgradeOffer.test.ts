import { expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { item, load, useItems } from '../../items/things/items.fixture'
import { PopManager } from '../../ui/questions/PopManager'
import { offerCard } from './upgradeOffer'

useItems()

test('a player with a card is asked whether to use it, and can make the piece without it', () => {
  const soul = { typeMain: 12, otherIndex: 12, putSpace: 3, quality: 0, iconId: '' }
  DataManager.setTable('EquipCfg', [
    ['L8', { ...soul, itemId: 'L8', name: '八阶', itemLv: 8 }],
    ['L9', { ...soul, itemId: 'L9', name: '九阶', itemLv: 9 }],
  ])
  const use = { useAttr: ['M_LongHunZhiSheng'], useAttrPars: [5, 'L9'] }
  DataManager.setTable('ItemCfg', [
    ['700001', { itemId: '700001', name: '9阶龙魂直升卡', iconId: '', quality: 0, typeMain: 29, ...use }],
  ])
  const ask = vi.spyOn(PopManager, 'openPop').mockReturnValue()
  const [compose, close] = [vi.fn(), vi.fn()]
  offerCard({ id: 'L8', type2: 5 }, compose, close)
  expect(ask).not.toHaveBeenCalled()
  expect(compose).toHaveBeenCalledOnce()
  load(item('700001'))
  offerCard({ id: 'L8', type2: 5 }, compose, close)
  expect(compose).toHaveBeenCalledTimes(1)
  expect(ask.mock.lastCall?.[0]).toContain('>9阶<')
  ask.mock.lastCall?.[2]?.onCancel?.()
  expect(compose).toHaveBeenCalledTimes(2)
  expect(close).not.toHaveBeenCalled()
  offerCard({ id: 'L8' }, compose, close)
  expect(compose).toHaveBeenCalledTimes(3)
})
