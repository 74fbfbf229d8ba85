// The time from which on a type of welfare cards is sold. Server and client share this rule.

import { DateUtils } from '../../core/DateUtils'
import { dayLater, wallLater } from '../../core/wallTime'
import type { CardRow } from '../checks/tables'

export const CARDS = 'kf_shuangka'
export const WEEK = 7

const DAY = 86_400_000

/** Whether a type of cards is sold: from `openDay` on, or from the first `startWeek` (a weekday) after it. */
export function isOnOffer({ openDay, startWeek }: CardRow, opened: number, now: number): boolean {
  const day = wallLater(opened, (openDay - 1) * DAY)
  const wait = startWeek ? (startWeek - DateUtils.getWeek(day) + WEEK) % WEEK : 0
  return now >= dayLater(day, wait)
}
