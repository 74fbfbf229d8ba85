import { beforeEach, expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { UserConst } from '../../config/UserConst'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { emptySlots, fillNow } from '../../engine/needs'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import type { SysOpenRow } from '../../hud/tables'
import { activeManager } from '../../needs/activeManager'
import { juBaoPenManager } from '../../needs/juBaoPenManager'
import { SelfData } from '../../world/player/SelfData'
import { captionOf, onChange, shortTime, statusOf } from './captions'
import { firstRecharge } from './firstRecharge'

const HOUR = 3_600_000
const DAY = 24 * HOUR
/** Noon in China. */
const NOON = Date.UTC(2026, 0, 5, 4)
const row = (id: string, columns: Partial<SysOpenRow> = {}): SysOpenRow => ({
  id,
  name: id,
  openType: 0,
  ...columns,
})
const values = new Map<ATT, number>()
let left: number

beforeEach(() => {
  vi.restoreAllMocks()
  vi.spyOn(ServerTimeUtils, 'getSvrTime').mockReturnValue(NOON)
  vi.spyOn(ServerTimeUtils, 'clientTime', 'get').mockReturnValue(1000)
  vi.spyOn(ServerTimeUtils, 'getOpenServerDay').mockReturnValue(3)
  vi.spyOn(GameAPI, 'getPlayerValue').mockImplementation(att => values.get(att) ?? 0)
  GameAPI.selfData = Object.assign(new SelfData(), { level: 50 })
  values.clear()
  emptySlots()
  left = HOUR
  fillNow(activeManager, { getHdLeftTime: () => left, getActiveLeftTime: () => left })
})

test.each<[what: string, SysOpenRow, caption: object | null]>([
  [
    'an offer for one day counts down to midnight',
    row('so_a', { activityType: 4, openPars: [3] }),
    { left: 12 * HOUR },
  ],
  ['an offer for one day shows nothing on other days', row('so_a', { activityType: 4, openPars: [4] }), null],
  [
    'an offer with an end counts down to it',
    row('so_a', { activityType: 3, endTime: NOON / 1000 + 60 }),
    { left: 60_000 },
  ],
  ['an offer whose end has passed shows nothing', row('so_a', { activityType: 3, endTime: 5 }), null],
  ['a running game shows its remaining time', row('so_a', { activityId: 'hd001' }), { left: HOUR }],
  [
    'a hall counts down without showing it',
    row('so_a', { activityId: 'g', activityType: 2 }),
    { left: HOUR, isHidden: true },
  ],
  [
    'a hall with `timeFlash` shows its remaining time',
    row('so_a', { activityId: 'g', activityType: 2, timeFlash: 1 }),
    { left: HOUR },
  ],
  [
    'the hall of a new server has no countdown',
    row('so_a', { activityId: 'huodong01', activityType: 2 }),
    null,
  ],
  ['a system without times shows nothing', row('so_a'), null],
])('%s', (_what, system, caption) => {
  if (caption) expect(captionOf(system)).toMatchObject(caption)
  else expect(captionOf(system)).toBeNull()
})

test('the time is shown in days while there are two or more, then in hours, and a hall closes at its end', () => {
  expect([3.5, 2, 1.5].map(days => shortTime(days * DAY))).toEqual(['3天', '2天', '36:00:00'])
  fillNow(activeManager, { getCloseTime: () => 5 * DAY, getLeftTime: () => 3.5 * DAY })
  expect(captionOf(row('so_guanming'))?.tick?.(0)).toBe('3天')
  const group = row('so_a', { activityId: 'g', activityType: 2, timeFlash: 1 })
  const close = vi.spyOn(SysOpenManager.instance, 'sysClose').mockReturnValue()
  captionOf(group)?.end?.()
  expect(close).toHaveBeenCalledWith('so_a')
})

test('the button of the gifts for recharges shows the missing amount, or that a gift can be claimed', () => {
  const status = () => statusOf(row('so_chaozhihaoli'))?.text
  DataManager.setTable('ChaoZhiCfg', [
    ['1', { gear: 1, needRmb: 10_000, rebate_item: [] }],
    ['2', { gear: 2, needRmb: 20_000, rebate_item: [] }],
  ])
  values.set(ATT.attr_totalRechargeGold, 9000)
  expect(status()).toBe('再充10元')
  values.set(ATT.attr_totalRechargeGold, 20_000)
  expect(status()).toBe('奖励可领取')
  GameAPI.me.chaozhiGiftIndex = 1
  expect(status()).toBe('已激活最终奖励')
  GameAPI.me.chaozhiGiftIndex = 2
  expect(status()).toBeUndefined()
})

test('the button of the treasure bowl shows when it can be emptied, and the red dot is lit then', () => {
  const bowl = { free: 1, time: 5000, level: 40, next: { openDay: 3, realRechargeMoney: 600 } }
  const dots: boolean[] = []
  fillNow(juBaoPenManager, {
    isKnown: () => true,
    getLeftCount: () => bowl.free,
    getLeftTime: () => bowl.time,
    getCanGetLevel: () => bowl.level,
    checkGetAll: () => [false, bowl.next],
    setRed: isDue => void dots.push(isDue),
  })
  const caption = () => captionOf(row('so_jubaolingfu'))
  expect(caption()?.left).toBe(5000)
  bowl.time = 0
  expect(caption()?.text).toBe('可领取')
  bowl.level = 60
  expect(caption()?.text).toBe('60级可领')
  bowl.free = 0
  expect(caption()?.text).toBe('再充6元')
  values.set(ATT.attr_todayrecharge_real_rmb, 600)
  expect(caption()?.text).toBe('可领取')
  bowl.next.openDay = 4
  expect(caption()?.text).toBe('明日可领')
  expect(dots).toEqual([false, true, false, false, true, false])
})

test('the sponsorship shows its time only after the offer for the first recharge has ended', () => {
  vi.spyOn(UserConfigManager, 'save').mockReturnValue()
  vi.spyOn(GameUtils, 'firstPayItemTime').mockReturnValue(HOUR)
  const left = () => ['so_firstrecharge_new', 'so_zanzhu'].map(id => captionOf(row(id))?.left)
  UserConfigManager.setConfig(UserConst.firstRechargeBubbleTime, 5000)
  firstRecharge.start(5000)
  expect(left()).toEqual([5000, undefined])
  firstRecharge.start(0)
  expect(left()).toEqual([undefined, HOUR])
})

test('a payment that changes several attributes updates each button that depends on one of them', () => {
  const events = EventProxy.create()
  const updated: string[] = []
  for (const id of ['so_chaozhihaoli', 'so_jubaolingfu', 'so_other'])
    onChange(row(id), events, () => updated.push(id))
  const change = { newValue: 1, oldValue: 0 }
  EventUtils.instance.emit(EventType.ATTR_CHANGE, {
    [ATT.attr_totalRechargeGold]: change,
    [ATT.attr_todayrecharge_real_rmb]: change,
  })
  expect(updated).toEqual(['so_chaozhihaoli', 'so_jubaolingfu'])
  events.removeAllEventListeners()
})

test('the captions are updated each day', () => {
  const events = EventProxy.create()
  const update = vi.fn()
  onChange(row('so_a', { activityId: 'g', activityType: 2, timeFlash: 1 }), events, update)
  EventUtils.instance.emit(EventType.DAY_UPDATE)
  expect(update).toHaveBeenCalledOnce()
  events.removeAllEventListeners()
})
