import { beforeEach, expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { COST_MONEY_TYPE } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { SelfData } from '../../world/player/SelfData'
import { BOUGHT } from './rules'
import { ShopManager } from './ShopManager'
import { goodsOn, limitText, mayChoose, obstacle } from './state'

/** The page of the shop with the goods of these tests. */
const PAGE = 1
const base = {
  itemId: '7',
  itemCount: 1,
  moneyType: COST_MONEY_TYPE.MONEY_ALL,
  currPrice: 100,
  type: PAGE,
  isShow: 1,
}
/** Makes a row the only goods of the shop, and returns them as the player sees them. */
function sell(columns: object) {
  DataManager.setTable('ShopCfg', [['a', { shopId: 'a', ...base, ...columns }]])
  ShopManager.initShopData()
  const [goods] = ShopManager.allDatas
  if (!goods) throw new Error('no goods')
  return goods
}

// the player has level 20, and it is the fifth day of the server
beforeEach(() => {
  GameAPI.selfData = Object.assign(new SelfData(), { level: 20, zsLevel: 0 })
  vi.spyOn(ServerTimeUtils, 'getOpenServerDay').mockReturnValue(5)
})

// the columns of the goods' row, the player's rebirths, and whether he sees them;
// `showzslv` is the number of rebirths, with a 1 after it if `showDay` must be reached, too
test.each([
  ['without conditions', {}, 0, true],
  ['hidden by their row', { isShow: 0 }, 0, false],
  ['from a day or a rebirth on: the day is reached', { showzslv: [3], showDay: 5 }, 0, true],
  ['from a day or a rebirth on: the rebirth is reached', { showzslv: [3], showDay: 9 }, 3, true],
  ['from a day or a rebirth on: neither is reached', { showzslv: [3], showDay: 9 }, 2, false],
  ['from a day and a rebirth on: only the day is reached', { showzslv: [3, 1], showDay: 5 }, 0, false],
  ['from a day and a rebirth on: both are reached', { showzslv: [3, 1], showDay: 5 }, 3, true],
  ['after an offer that the player hasn’t bought', { anqiGiftId: 'x' }, 0, false],
  ['after an offer that the player has bought', { anqiGiftId: 'offered' }, 0, true],
])('the shop lists goods only if their conditions are met: %s', (_, columns, rebirths, isListed) => {
  const timeLimitAnQiInfos = [{ id: 'offered', status: BOUGHT, since: '' }]
  Object.assign(GameAPI.me, { zsLevel: rebirths, timeLimitAnQiInfos })
  sell(columns)
  expect(goodsOn(PAGE).length).toBe(isListed ? 1 : 0)
})

// the columns of the goods' row, how many the server says are left;
// then why they can't be bought, the text about the limit, and whether the dialog opens for them
test.each([
  ['no limit', {}, {}, ['', '', true]],
  // "1:5,6:9" stands for 5 from day 1 on, and 9 from day 6 on
  ['a limit per day', { personLimitMaxCount: '1:5,6:9' }, {}, ['', '今日限购：5/5', true]],
  ['a limit that grows with the player', { levelLimitCount: '1:5,999:9' }, {}, ['', '今日限购：5/5', true]],
  [
    'the widest of several limits',
    { personLimitMaxCount: 2, lifeMaxCount: 3 },
    {},
    ['', '终生限购：3/3', true],
  ],
  ['before their day', { buyDay: 6 }, {}, ['开服时间未达到', '', false]],
  ['below their level, and before their day', { buyDay: 6, buylv: 21 }, {}, ['人物等级未达到', '', false]],
  [
    'used up today',
    { personLimitMaxCount: 2 },
    { personLimitCount: 0 },
    ['限购次数已达上限', '今日限购：0/2', false],
  ],
  // a used-up limit for good doesn't lock the goods: the server refuses the purchase
  ['used up for good', { lifeMaxCount: 2 }, { lifeCount: 0 }, ['终身次数已达上限', '终生限购：0/2', true]],
])('goods show their limit, and why they can’t be bought: %s', (_, row, left, [reason, limit, isOpen]) => {
  const goods = Object.assign(sell(row), left)
  expect(obstacle(goods)).toEqual(reason)
  expect(limitText(goods)).toEqual(limit)
  expect(mayChoose(goods)).toEqual(isOpen)
})
