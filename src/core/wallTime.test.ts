import { afterEach, beforeEach, expect, test } from 'vitest'
import { windowOf } from '../activities/state/windows'
import { Active_Type } from '../config/enums'
import { ServerTimeUtils } from './ServerTimeUtils'

const zone = process.env.TZ
beforeEach(() => void (process.env.TZ = 'Europe/Berlin'))
afterEach(() => {
  if (zone === undefined) delete process.env.TZ
  else process.env.TZ = zone
})

test.each([
  ['begins', 2],
  ['ends', 9],
])('days of the server begin at midnight, also after summer time %s', (_what, month) => {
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
