import { beforeEach, expect, test, vi } from 'vitest'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { emptySlots, fillNow } from '../../engine/needs'
import { activeManager } from '../../needs/activeManager'
import { forceShowInfo, getForceStatus, isActivityDue, updateForceRedStatus } from './forcedDots'

const HOUR = 3_600_000
let day: number
let hours: number
let status: Record<string, number>
let running: string[]
const row = (id: string, columns = {}) => ({
  id,
  hdId: 'huodong01',
  type: 1,
  showTime: 2,
  endTime: 24,
  ...columns,
})
let rows: ReturnType<typeof row>[]

beforeEach(() => {
  day = 2
  hours = 30
  status = {}
  running = ['kf_a', 'kf_b', 'kf_zhanling', 'kf_long']
  rows = [row('kf_a')]
  vi.restoreAllMocks()
  vi.spyOn(ServerTimeUtils, 'getOpenServerDay').mockImplementation(() => day)
  vi.spyOn(ServerTimeUtils, 'getOpenSvrTime').mockImplementation(() => hours * HOUR)
  vi.spyOn(GameAPI, 'selfId', 'get').mockReturnValue('me')
  vi.spyOn(UserConfigManager, 'save').mockReturnValue()
  UserConfigManager.userConfig = new Map()
  emptySlots()
  fillNow(activeManager, {
    activeOpenByCfg: id => running.includes(String(id)),
    getActiveStatus: id => status[id] ?? -1,
    getOpenSvrByHdId: group => rows.filter(each => each.hdId === group),
    getOpenSvrActive: id => rows.find(each => each.id === id),
  })
})

test('a dot that the player has looked at stays dark for the day, until the next start, or for good', () => {
  const due = () => ['so_longxingdayun', 'so_zanzhu', 'hd_sdkh'].map(id => getForceStatus(id))
  expect(due()).toEqual([true, true, true])
  for (const id of ['so_longxingdayun', 'so_zanzhu', 'hd_sdkh', 'so_unknown']) updateForceRedStatus(id)
  expect(due()).toEqual([false, false, false])
  day = 3
  expect(due()).toEqual([true, false, false])
  // another character hasn't looked at anything yet
  vi.spyOn(GameAPI, 'selfId', 'get').mockReturnValue('other')
  expect(due()).toEqual([true, false, true])
  expect(getForceStatus('so_unknown')).toBe(false)
  expect(getForceStatus('so_unknown', 'hd_sdkh')).toBe(true)
})

test('the button of a group is lit while one of its tabs is new or has a reward', () => {
  const isLit = () => getForceStatus('so_kfhuodong')
  expect(isLit()).toBe(true)
  updateForceRedStatus('huodong01', 'kf_a')
  expect(isLit()).toBe(false)
  status = { kf_a: 1 }
  expect(isLit()).toBe(true)
  // an activity doesn't count after its end, or while its rules don't admit the player
  hours = 48
  expect(isLit()).toBe(false)
  hours = 47
  running = []
  expect(isLit()).toBe(false)
  // activities without fixed hours always count, but a battle pass only while it runs
  running = ['kf_long', 'kf_zhanling']
  rows = [row('kf_zhanling')]
  expect(isLit()).toBe(false)
  rows = [row('kf_long', { type: 4 })]
  hours = 900
  expect(isLit()).toBe(true)
})

test('an activity for higher levels doesn’t light the button of its group', () => {
  rows = [row('kf_a'), row('kf_high')]
  fillNow(activeManager, { operationActivitys: () => rows.map(({ id }) => ({ activityId: id })) })
  updateForceRedStatus('huodong01', 'kf_a')
  expect(getForceStatus('so_kfhuodong')).toBe(false)
  running = ['kf_a', 'kf_high']
  expect(getForceStatus('so_kfhuodong')).toBe(true)
})

test('an activity is lit while it has a reward or is new, and never after its end', () => {
  expect(isActivityDue('kf_a')).toBe(true)
  expect(isActivityDue('kf_other')).toBe(false)
  updateForceRedStatus('huodong01', 'kf_a')
  expect(isActivityDue('kf_a')).toBe(false)
  status = { kf_a: 1, sczz: 1 }
  expect(isActivityDue('kf_a')).toBe(true)
  expect(isActivityDue('sczz')).toBe(false)
  running = []
  expect(isActivityDue('kf_a')).toBe(false)
})

test('a group is lit by an offer that the player can afford', () => {
  updateForceRedStatus('huodong02')
  rows = []
  expect(isActivityDue('huodong02')).toBe(false)
  fillNow(activeManager, { updateMeiRiZanZhuRed: () => true })
  expect(isActivityDue('huodong02')).toBe(true)
  expect(forceShowInfo.huodong02?.forceId).toBe('so_hfhuodong')
})
