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
import { RechargeManager } from './RechargeManager'
import { periodLength } from './rules'

useFeatures(recharge)

/** The ids of recharges: one that costs 60, and two sponsorships. Only the first of these accepts the coupon at the channel. */
const [SIXTY, GOLD_SPONSORSHIP, OTHER_SPONSORSHIP] = [2, 2216, 2230]
/** The old gift for a first recharge, which is paid by the recharge `SIXTY`. */
const FIRST_GIFT = 701
/** The coupon, which lowers the price by 10. */
const COUPON = '322001'
/** The code of a refused request, and that of success. */
const [REFUSED, DONE] = [602, 0]

/** The counts of the items in the player's bag. */
const bag = new Map<string, number>()
/** The windows that were opened, with their parameters. */
const opened: unknown[] = []
const requests = () => vi.mocked(NetAPI.sendMsgCallBack).mock.calls.map(([id, body]) => [id, body])

beforeEach(() => {
  const row = (id: number, rmb: number, goodId: string, phoneType = 2) => ({ id, rmb, goodId, phoneType })
  put(
    'RechargeCfg',
    row(1, 60, 'a', 1),
    row(2, 60, 'a'),
    row(3, 6, 'a'),
    row(2216, 60, 'x'),
    row(2230, 60, 'y'),
  )
  put('GiftCfg', { id: 701, goodId: 'a', type: 4, index: 0 }, { id: 702, goodId: 'x' })
  DataManager.setTable('ConstCfg', [['daiJingJuan', { id: 'daiJingJuan', value: '322001;10' }]])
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
  RechargeManager.sendRechargeById('701', { id: 'kf_x', subid: 'kf_x_1' })
  RechargeManager.sendRechargeById('3')
  RechargeManager.sendRechargeById('constructor')
  expect(requests()).toEqual([
    [ProtoId.C_309, { recharge: 2, gift: 701, activity: 'kf_x', part: 'kf_x_1' }],
    [ProtoId.C_309, { recharge: 3, gift: 0, activity: '', part: '' }],
  ])
})

test('the channel is asked for a payment only after the server has accepted the order', () => {
  const pay = vi.spyOn(PfManger, 'doPay').mockReturnValue()
  RechargeManager.sendRecharge(2)
  const answer = vi.mocked(NetAPI.sendMsgCallBack).mock.calls[0]?.[2] as (
    reply: unknown,
    result: number,
  ) => void
  answer({ id: '' }, 602)
  answer(undefined, 0)
  expect(pay).not.toHaveBeenCalled()
  answer({ id: 'o1' }, 0)
  expect(pay.mock.calls).toEqual([['o1', 0, DataManager.getData('RechargeCfg', 2)]])
})

// the recharge, the vouchers (2804…) and coupons (322001) in the bag, and the price in the question
test.each([
  ['enough of one kind', 2, { 280402: 50, 280401: 60 }, 60],
  ['too few of both', 2, { 280402: 59, 280401: 59 }, undefined],
  ['enough only with the coupon', 2216, { 280402: 50, 322001: 1 }, undefined],
  ['enough, and a coupon', 2216, { 280402: 60, 322001: 3 }, 50],
  ['a coupon that the channel doesn’t take', 2230, { 280402: 60, 322001: 1 }, 50],
])('the question for vouchers opens only if they are enough: %s', (_what, id, things, rmb) => {
  for (const [item, count] of Object.entries(things)) bag.set(item, count)
  RechargeManager.sendRecharge(id)
  expect(requests()).toHaveLength(rmb ? 0 : 1)
  const offer = { recharge_id: id, gift_id: undefined, rechargeInfo: undefined, rmb }
  expect(opened).toEqual(rmb ? [[PANEL_ID.RechargePop, offer]] : [])
})

test('one coupon at most lowers the channel’s price, and only for sponsorships', () => {
  const price = () => [2, 2216, 2230, 9].map(id => RechargeManager.getInstance().getRealeRmb(id))
  expect(price()).toEqual([60, 60, 60, undefined])
  bag.set('322001', 3)
  expect(price()).toEqual([60, 50, 60, undefined])
})

test('payments with vouchers are at least two seconds apart, except for game masters', () => {
  const showError = vi.spyOn(MsgManager, 'showErrorText').mockReturnValue()
  const clock = vi.spyOn(ServerTimeUtils, 'clientTime', 'get')
  const pay = (time: number) => {
    clock.mockReturnValue(time)
    return RechargeManager.payWithVouchers({
      recharge_id: 2,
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
  setPlayer({ gm: 3 })
  expect(pay(102_001)).toBe(true)
})

test('a recharge counts as bought only when the server says so', () => {
  const boughtGifts: unknown[] = []
  const owner = {}
  EventUtils.instance.on(EventType.RECHARGE_SUCCESS, bought => boughtGifts.push(bought?.gift), owner)
  const manager = RechargeManager.getInstance()
  expect(manager.getRechargeStateById(2)).toBe(false)
  receive(ProtoId.S_311, { rechargeStatus: [{ id: 2 }], firstRechargeReceive: [] })
  receive(ProtoId.S_311, {}, 1)
  expect(manager.getRechargeStateById(2)).toBe(true)
  expect(manager.getRechargeStateById('3')).toBe(false)
  receive(ProtoId.S_310, { gift: 0, product: 'a' })
  receive(ProtoId.S_310, { gift: 701 })
  receive(ProtoId.S_310, { gift: 701 }, 1)
  expect(boughtGifts).toEqual([0, 701])
  expect(manager.firstRechargeData[0]).toEqual([2, 0, 0])
  EventUtils.instance.offTarget(owner)
})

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
