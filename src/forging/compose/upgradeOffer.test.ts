import { expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { ItemIndex, ItemPlace } from '../../items/things/ItemConst'
import { item, load, useItems } from '../../items/things/items.fixture'
import { PopManager } from '../../ui/questions/PopManager'
import { DRAGON_SOUL, offerCard } from './upgradeOffer'

useItems()

/** The card that gives the dragon soul of stage 9 to a player whose own is above stage 5. */
const CARD = '700001'

test('a player with a card is asked whether to use it, and can make the piece without it', () => {
  const { doulihudun } = ItemIndex
  const soul = {
    typeMain: doulihudun,
    otherIndex: doulihudun,
    putSpace: ItemPlace.LONGHUN,
    quality: 0,
    iconId: '',
  }
  DataManager.setTable('EquipCfg', [
    ['L8', { ...soul, itemId: 'L8', name: '八阶', itemLv: 8 }],
    ['L9', { ...soul, itemId: 'L9', name: '九阶', itemLv: 9 }],
  ])
  const use = { useAttr: ['M_LongHunZhiSheng'], useAttrPars: [5, 'L9'] }
  // besides its use only the card's name matters
  DataManager.setTable('ItemCfg', [
    [CARD, { itemId: CARD, name: '9阶龙魂直升卡', iconId: '', quality: 0, typeMain: 29, ...use }],
  ])
  const ask = vi.spyOn(PopManager, 'openPop').mockReturnValue()
  const [compose, close] = [vi.fn(), vi.fn()]
  const recipe = { id: 'L8', type2: DRAGON_SOUL }

  // without a card the piece is made at once
  offerCard(recipe, compose, close)
  expect(ask).not.toHaveBeenCalled()
  expect(compose).toHaveBeenCalledTimes(1)

  load(item(CARD))
  offerCard(recipe, compose, close)
  expect(compose).toHaveBeenCalledTimes(1)
  expect(ask).toHaveBeenCalledOnce()
  const [question, , options] = ask.mock.lastCall ?? []
  expect(question).toContain('>9阶<')
  options?.onCancel?.()
  expect(compose).toHaveBeenCalledTimes(2)
  expect(close).not.toHaveBeenCalled()

  // other recipes don't ask
  offerCard({ id: 'L8' }, compose, close)
  expect(compose).toHaveBeenCalledTimes(3)
  expect(ask).toHaveBeenCalledOnce()
})
