// From when on a type of welfare cards is sold. Server and client count alike.

import { wallLater } from '../../core/wallTime'
import type { CardRow } from '../checks/tables'

export const CARDS = 'kf_shuangka'
export const WEEK = 7

const DAY = 86_400_000
const weekday = (date: Date): number => date.getDay() || 7

/** From a day of the server on; with a weekday, from the first such day then. The first card of the type has both. */
export function isOnOffer({ openDay, startWeek }: CardRow, opened: number, now: number): boolean {
  const start = new Date(wallLater(opened, (openDay - 1) * DAY))
  start.setHours(0, 0, 0, 0)
  if (startWeek) start.setDate(start.getDate() + ((startWeek - weekday(start) + 7) % 7))
  return now >= start.getTime()
}
