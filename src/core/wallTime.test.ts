import { afterEach, beforeEach, expect, test } from 'vitest'
import { windowOf } from '../activities/state/windows'
import { Active_Type } from '../config/enums'
import { DateDisplay, DateUtils } from './DateUtils'
import { ServerTimeUtils } from './ServerTimeUtils'
import { setTimeZone, wallHour, wallLater, wallTime } from './wallTime'

const HOUR = 3_600_000
const DAY = 24 * HOUR

const zone = process.env.TZ
beforeEach(() => void (process.env.TZ = 'Europe/Berlin'))
afterEach(() => {
  setTimeZone('')
  if (zone === undefined) delete process.env.TZ
  else process.env.TZ = zone
})

test.each([
  ['begins', 2],
  ['ends', 9],
])("begins the server's days at midnight, even after summer time %s", (_what, month) => {
  const opened = new Date(2030, month, 25).getTime()
  ServerTimeUtils.svrOpenTime = opened
  const dayAt = (...time: [date: number, hour: number, minute: number]) => {
    ServerTimeUtils.svrCurTime = new Date(2030, month, ...time).getTime()
    return ServerTimeUtils.getOpenServerDay()
  }
  expect([dayAt(31, 23, 59), dayAt(32, 0, 1)]).toEqual([7, 8])
  const row = { type: Active_Type.openSvr, showTime: 8, endTime: 24 } as Parameters<typeof windowOf>[0]
  const [start, end] = [32, 33].map(day => new Date(2030, month, day).getTime())
  expect(windowOf(row, { opened, merged: 0 })).toEqual({ start, end })
})

test.each(['Europe/Berlin', 'America/Havana', 'Africa/Cairo', 'Australia/Lord_Howe'])(
  'counts every day as equally long, even if it begins at one o’clock: %s',
  zone => {
    process.env.TZ = zone
    const days = Array.from({ length: 365 }, (_, i) => new Date(2030, 0, 1 + i).getTime())
    const [first = 0, last = 0] = [days[0], days.at(-1)]
    expect(days.map(day => wallTime(first, day) / DAY)).toEqual(days.map((_, i) => i))
    expect(days.map((day, i) => wallLater(day, (364 - i) * DAY))).toEqual(days.map(() => last))
  },
)

test("shows the server's days and hours to players in other time zones", () => {
  process.env.TZ = 'America/Los_Angeles'
  setTimeZone('Asia/Shanghai')
  const evening = Date.UTC(2030, 0, 1, 12, 30)
  expect(DateUtils.formatTime2Date(evening)).toBe('2030年01月01日 20时30分00秒')
  expect([DateUtils.getWeek(evening), DateUtils.getWeek(evening + 4 * HOUR)]).toEqual([2, 3])
  expect([wallHour(evening, 21), wallHour(evening, 0, 0, 1)]).toEqual([
    Date.UTC(2030, 0, 1, 13),
    Date.UTC(2030, 0, 1, 16),
  ])
  // for an unknown time zone the device's own is used
  setTimeZone('Nowhere/Atall')
  expect(DateUtils.formatTime2Date(evening, DateDisplay.DISPLAY_7)).toBe('04:30')
})

test.each(['Europe/Berlin', 'America/Havana', 'Asia/Kolkata', 'America/Los_Angeles'])(
  'calculates the same times for a zone from anywhere: %s',
  zone => {
    const read = () =>
      Array.from({ length: 366 * 4 }, (_, i) => {
        const moment = Date.UTC(2030, 0, 1, i * 6 + 1)
        return [DateUtils.formatTime2Date(moment), wallHour(moment), wallHour(moment, 2, 30, 1)]
      })
    const local = (moment: number, days: number, ...hour: [number, number]) => {
      const date = new Date(moment)
      date.setDate(date.getDate() + days)
      return date.setHours(...hour, 0, 0)
    }
    process.env.TZ = zone
    setTimeZone('')
    const expected = read()
    const moments = expected.map((_, i) => Date.UTC(2030, 0, 1, i * 6 + 1))
    expect(expected.map(([, ...hours]) => hours)).toEqual(
      moments.map(at => [local(at, 0, 0, 0), local(at, 1, 2, 30)]),
    )
    process.env.TZ = 'Asia/Tokyo'
    setTimeZone(zone)
    expect(read()).toEqual(expected)
  },
)
