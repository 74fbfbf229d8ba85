import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ServerTimeUtils } from './ServerTimeUtils'

const DAY = 86_400_000
const HOUR = 3_600_000
const opened = 1_700_000_000_000

beforeEach(() => {
  vi.useFakeTimers({ now: 50_000_000 })
  ServerTimeUtils.svrOpenTime = opened
  ServerTimeUtils.mergerServerTime = 0
})
afterEach(() => void vi.useRealTimers())

test.each([
  [0, 0],
  [1, 1],
  [DAY, 1],
  [DAY + 1, 2],
  [6.5 * DAY, 7],
])('%i ms after the opening is day %i', (elapsed, day) => {
  ServerTimeUtils.svrCurTime = opened + elapsed
  expect(ServerTimeUtils.getOpenServerDay()).toBe(day)
})

test("advances the server's time between updates", () => {
  ServerTimeUtils.svrCurTime = opened
  vi.advanceTimersByTime(90 * 60_000)
  expect(ServerTimeUtils.getSvrTime()).toBe(opened + 90 * 60_000)
  expect(ServerTimeUtils.getOpenServerHourInt()).toBe(1)
})

test.each([
  ['sets the device clock back', -3 * HOUR, 0],
  ['sets it ahead', 3 * HOUR, 0],
  ['lets the device sleep', 8 * HOUR, 8 * HOUR],
])("corrects all delays by the server's time when somebody %s", (_what, jump, slept) => {
  ServerTimeUtils.svrCurTime = opened
  vi.advanceTimersByTime(1000)
  ServerTimeUtils.onFrame(1)
  const { clientTime } = ServerTimeUtils
  const passed = () => [ServerTimeUtils.getSvrTime() - opened - 1000, ServerTimeUtils.clientTime - clientTime]
  vi.setSystemTime(Date.now() + jump)
  ServerTimeUtils.onFrame(0.016)
  expect(ServerTimeUtils.hasJumped).toBe(true)
  expect(passed()).toEqual([16, 16])
  ServerTimeUtils.correct(opened + 1016 + slept)
  expect(passed()).toEqual([16 + slept, 16 + slept])
  expect(ServerTimeUtils.hasJumped).toBe(false)
})

test('has merge days only on a merged server', () => {
  ServerTimeUtils.svrCurTime = opened + 10 * DAY
  expect(ServerTimeUtils.getMergerServerDay()).toBe(0)
  ServerTimeUtils.mergerServerTime = opened + 8 * DAY - 1
  expect(ServerTimeUtils.getMergerServerDay()).toBe(3)
})

test("counts the rest of a day from the server's first opening", () => {
  ServerTimeUtils.birthOpenServerTime = opened
  ServerTimeUtils.svrCurTime = opened + 2 * DAY + 500
  expect(ServerTimeUtils.getBirthOpenServerDay()).toBe(3)
  expect(ServerTimeUtils.getBrithLeftTimeToDay(3)).toBe(DAY - 500)
})
