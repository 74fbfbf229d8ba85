import { beforeEach, expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { COST_MONEY_TYPE } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { SelfData } from '../../world/player/SelfData'
import { ShopManager } from './ShopManager'
import { goodsOn, limitText, mayChoose, obstacle } from './state'

const base = {
  itemId: '7',
  itemCount: 1,
  moneyType: COST_MONEY_TYPE.MONEY_ALL,
  currPrice: 100,
  type: 1,
  isShow: 1,
}
/** The row of the shop as the player finds it. */
function sell(more: object) {
  DataManager.setTable('ShopCfg', [['a', { shopId: 'a', ...base, ...more }]])
  ShopManager.initShopData()
  const [goods] = ShopManager.allDatas
  if (!goods) throw new Error('no goods')
  return goods
}

beforeEach(() => {
  GameAPI.selfData = Object.assign(new SelfData(), { level: 20, zsLevel: 0 })
  vi.spyOn(ServerTimeUtils, 'getOpenServerDay').mockReturnValue(5)
})

test.each([
  ['without conditions', {}, 0, true],
  ['a hidden one', { isShow: 0 }, 0, false],
  ['by day or lives: the day', { showzslv: [3], showDay: 5 }, 0, true],
  ['by day or lives: the lives', { showzslv: [3], showDay: 9 }, 3, true],
  ['by day or lives: neither', { showzslv: [3], showDay: 9 }, 2, false],
  ['by day and lives: the day alone', { showzslv: [3, 1], showDay: 5 }, 0, false],
  ['by day and lives: both', { showzslv: [3, 1], showDay: 5 }, 3, true],
  ['after an offer that was not taken', { anqiGiftId: 'x' }, 0, false],
  ['after an offer', { anqiGiftId: 'offered' }, 0, true],
])('goods are listed %s', (_, more, zsLevel, isListed) => {
  const timeLimitAnQiInfos = [{ id: 'offered', status: 2, since: '' }]
  Object.assign(GameAPI.me, { zsLevel, timeLimitAnQiInfos })
  sell(more)
  expect(goodsOn(1).length).toBe(isListed ? 1 : 0)
})

test.each([
  ['nothing in the way', {}, {}, ['', '', true]],
  ['a limit of the day', { personLimitMaxCount: '1:5,6:9' }, {}, ['', '今日限购：5/5', true]],
  ['a limit that grows with the player', { levelLimitCount: '1:5,999:9' }, {}, ['', '今日限购：5/5', true]],
  [
    'of several limits the widest',
    { personLimitMaxCount: 2, lifeMaxCount: 3 },
    {},
    ['', '终生限购：3/3', true],
  ],
  ['too early', { buyDay: 6 }, {}, ['开服时间未达到', '', false]],
  ['too young, and too early', { buyDay: 6, buylv: 21 }, {}, ['人物等级未达到', '', false]],
  [
    'used up today',
    { personLimitMaxCount: 2 },
    { personLimitCount: 0 },
    ['限购次数已达上限', '今日限购：0/2', false],
  ],
  // the server says so
  ['used up for good', { lifeMaxCount: 2 }, { lifeCount: 0 }, ['终身次数已达上限', '终生限购：0/2', true]],
])('of goods the player reads: %s', (_, row, left, [reason, limit, isOpen]) => {
  const goods = Object.assign(sell(row), left)
  expect([obstacle(goods), limitText(goods), mayChoose(goods)]).toEqual([reason, limit, isOpen])
})
