import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { receive, useFeatures } from '../../core/features.fixture'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { put, setPlayer } from '../../core/tables.fixture'
import { ItemManager } from '../../items/things/ItemManager'
import { PfManger } from '../../platform/channel/PfManger'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import recharge from './feature'
import { OLD_FIRST_GIFT, RechargeManager } from './RechargeManager'
import { PHONE_TYPE, periodLength } from './rules'

useFeatures(recharge)

/** The id of a recharge. Like the two sponsorships it costs 60. */
const RECHARGE = 2
/** The ids of two sponsorships. The coupon lowers both prices in vouchers, but only the first one in money. */
const [SPONSORSHIP, VOUCHER_SPONSORSHIP] = [2216, 2230]
/** The old gift for a first recharge, which is paid by `RECHARGE`. */
const FIRST_GIFT = 701
/** The coupon, which lowers the price by 10. */
const COUPON = '322001'
/** The result of a refused request, and of a successful one. */
const [REFUSED, DONE] = [602, 0]

/** The counts of the items in the player's bag. */
const bag = new Map<string, number>()
/** The windows that were opened, with their parameters. */
const opened: unknown[] = []
const requests = () => vi.mocked(NetAPI.sendMsgCallBack).mock.calls.map(([id, body]) => [id, body])

beforeEach(() => {
  const row = (id: number, rmb: number, goodId: string, phoneType = PHONE_TYPE) => ({
    id,
    rmb,
    goodId,
    phoneType,
  })
  put(
    'RechargeCfg',
    // the same product for other clients, which this one doesn't sell
    row(1, 60, 'a', PHONE_TYPE - 1),
    row(RECHARGE, 60, 'a'),
    // a second recharge for the same product
    row(3, 6, 'a'),
    row(SPONSORSHIP, 60, 'x'),
    row(VOUCHER_SPONSORSHIP, 60, 'y'),
  )
  put('GiftCfg', { id: FIRST_GIFT, goodId: 'a', type: OLD_FIRST_GIFT, index: 0 }, { id: 702, goodId: 'x' })
  DataManager.setTable('ConstCfg', [['daiJingJuan', { id: 'daiJingJuan', value: `${COUPON};10` }]])
  bag.clear()
  opened.length = 0
  setPlayer({ gm: 0, getNetNumber: () => 0 })
  vi.spyOn(ItemManager, 'getAllItemCountById').mockImplementation(id => bag.get(String(id)) ?? 0)
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockReturnValue()
  vi.spyOn(NetAPI, 'sendMsg').mockReturnValue()
  UIManager.instance = { showPanel: (...call: unknown[]) => opened.push(call) } as unknown as UIManager
})
afterEach(() => {
  UIManager.instance = null
  RechargeManager.destroyInstance()
  vi.restoreAllMocks()
})

test('a gift is ordered with the first recharge of its product, and with the activity that sells it', () => {
  RechargeManager.sendRechargeById(String(FIRST_GIFT), { id: 'kf_x', subid: 'kf_x_1' })
  RechargeManager.sendRechargeById('3')
  // nothing is sold by this id, although every object has a property of that name
  RechargeManager.sendRechargeById('constructor')
  expect(requests()).toEqual([
    [ProtoId.C_309, { recharge: RECHARGE, gift: FIRST_GIFT, activity: 'kf_x', part: 'kf_x_1' }],
    [ProtoId.C_309, { recharge: 3, gift: 0, activity: '', part: '' }],
  ])
})

test('the channel is asked for a payment only after the server has accepted the order', () => {
  const pay = vi.spyOn(PfManger, 'doPay').mockReturnValue()
  RechargeManager.sendRecharge(RECHARGE)
  const answer = vi.mocked(NetAPI.sendMsgCallBack).mock.calls[0]?.[2] as (
    reply: unknown,
    result: number,
  ) => void
  answer({ id: '' }, REFUSED)
  answer(undefined, DONE)
  expect(pay).not.toHaveBeenCalled()
  answer({ id: 'order' }, DONE)
  const noGift = 0
  expect(pay.mock.calls).toEqual([['order', noGift, DataManager.getData('RechargeCfg', RECHARGE)]])
})

// what the player has, the recharge, the vouchers of both kinds (2804…) and coupons in the bag, and the price in the
// question; undefined if there is no question
test.each([
  ['enough of one kind', RECHARGE, { 280402: 50, 280401: 60 }, 60],
  ['too few of both', RECHARGE, { 280402: 59, 280401: 59 }, undefined],
  ['enough only with the coupon', SPONSORSHIP, { 280402: 50, [COUPON]: 1 }, undefined],
  ['enough, and a coupon', SPONSORSHIP, { 280402: 60, [COUPON]: 3 }, 50],
  ['a coupon that the channel doesn’t take', VOUCHER_SPONSORSHIP, { 280402: 60, [COUPON]: 1 }, 50],
])('the question for vouchers opens only if they are enough: %s', (_what, id, things, rmb) => {
  for (const [item, count] of Object.entries(things)) bag.set(item, count)
  RechargeManager.sendRecharge(id)
  expect(requests()).toHaveLength(rmb ? 0 : 1)
  const offer = { recharge_id: id, gift_id: undefined, rechargeInfo: undefined, rmb }
  expect(opened).toEqual(rmb ? [[PANEL_ID.RechargePop, offer]] : [])
})

test('one coupon at most lowers the channel’s price, and only for sponsorships', () => {
  const unknownId = 9
  const prices = () =>
    [RECHARGE, SPONSORSHIP, VOUCHER_SPONSORSHIP, unknownId].map(id =>
      RechargeManager.getInstance().getRealeRmb(id),
    )
  expect(prices()).toEqual([60, 60, 60, undefined])
  bag.set(COUPON, 3)
  expect(prices()).toEqual([60, 50, 60, undefined])
})

test('payments with vouchers are at least two seconds apart, except for game masters', () => {
  const showError = vi.spyOn(MsgManager, 'showErrorText').mockReturnValue()
  const clock = vi.spyOn(ServerTimeUtils, 'clientTime', 'get')
  const pay = (time: number) => {
    clock.mockReturnValue(time)
    return RechargeManager.payWithVouchers({
      recharge_id: RECHARGE,
      gift_id: undefined,
      rechargeInfo: undefined,
      rmb: 60,
    })
  }
  expect([100_000, 100_300, 101_000, 102_000].map(pay)).toEqual([true, false, false, true])
  expect(showError.mock.calls.map(([text]) => text)).toEqual([
    '通宝充值结算中，2秒后可再次充值',
    '通宝充值结算中，1秒后可再次充值',
  ])
  const gameMaster = { gm: 3 }
  setPlayer(gameMaster)
  expect(pay(102_001)).toBe(true)
})

test('a recharge counts as bought only when the server says so', () => {
  const boughtGifts: unknown[] = []
  const owner = {}
  EventUtils.instance.on(EventType.RECHARGE_SUCCESS, bought => boughtGifts.push(bought?.gift), owner)
  const manager = RechargeManager.getInstance()
  expect(manager.getRechargeStateById(RECHARGE)).toBe(false)
  receive(ProtoId.S_311, { rechargeStatus: [{ id: RECHARGE }], firstRechargeReceive: [] })
  // a failure changes nothing
  receive(ProtoId.S_311, {}, REFUSED)
  expect(manager.getRechargeStateById(RECHARGE)).toBe(true)
  expect(manager.getRechargeStateById('3')).toBe(false)
  receive(ProtoId.S_310, { gift: 0, product: 'a' })
  receive(ProtoId.S_310, { gift: FIRST_GIFT })
  receive(ProtoId.S_310, { gift: FIRST_GIFT }, REFUSED)
  expect(boughtGifts).toEqual([0, FIRST_GIFT])
  // 2 stands for a received gift
  expect(manager.firstRechargeData[0]).toEqual([2, 0, 0])
  EventUtils.instance.offTarget(owner)
})

// the setting has a number of days for an edition (here "me") and for all others; invalid entries don't count
test.each([
  ['', 7],
  ['default:5', 5],
  ['default:5, me : 3', 3],
  ['me:3,default:5', 3],
  ['me:x,default:5', 5],
  ['me:1:2', 7],
])('with the setting "%s" the bonus for first purchases changes after %i days', (setting, days) => {
  expect(periodLength(setting, 'me')).toBe(days)
})
