// On which days, and at which hours, the games of `ActiveCfg` open. The server holds them by these rules; the list of today
// and the countdowns know by them what is to come.
import { DateUtils } from '../../core/DateUtils'
import { wallHour } from '../../core/wallTime'
import type { GameActivityRow } from '../tables'
import type { Span } from './windows'

export interface Day {
  /** A moment of it. */
  date: number
  /** Which one since the server opened, and which one counts: in the first days after a merge those since then. */
  opened: number
  counted: number
}
const MERGED_DAYS = 7
export const countedOf = (opened: number, merged: number): number =>
  merged >= 1 && merged <= MERGED_DAYS ? merged : opened

/** That hour of the day on which a moment lies, or of another day counted from there. */
export function at(moment: number, time: string, days = 0): number {
  const [hour = 0, minute = 0] = time.split(':').map(Number)
  return wallHour(moment, hour, minute, days)
}

/** It may run on for those inside, but nobody else gets in on that day. */
export const isShut = ({ closes }: GameActivityRow, now: number): boolean =>
  closes !== undefined && wallHour(now, closes) < now

/** By `openType`: whether a game is held that names this number before its hours, and begins after some day. */
type Rule = (on: number, day: Day, after: number) => boolean
const isWeekday = (on: number, { date }: Day): boolean => on === DateUtils.getWeek(date)
const weekly: Rule = (on, day, after) => isWeekday(on, day) && day.opened > after
const rules: Record<number, Rule> = {
  0: () => true,
  1: (on, day, after) => isWeekday(on, day) && day.counted > after,
  2: (on, { counted }) => on === counted,
  5: (on, { opened }) => on === opened,
  8: weekly,
  10: weekly,
}

/** When a game opens on that day, and until when. */
export function openingsOn(
  day: Day,
  { openType = 0, activeDay = 0, closeOpenDay, timeRange = [] }: GameActivityRow,
): Span[] {
  if (closeOpenDay && day.counted >= closeOpenDay) return []
  return timeRange.flatMap(text => {
    const [on = '', hours = on] = text.split(',')
    const [from = '', to = ''] = hours.split('-')
    if (!rules[openType]?.(Number(on), day, activeDay)) return []
    return { start: at(day.date, from), end: at(day.date, to) }
  })
}
