// The days and hours of the games in `ActiveCfg`. The server starts the games by these rules, and the client uses them
// for the list of today's games and for countdowns.
import { DateUtils } from '../../core/DateUtils'
import { wallHour } from '../../core/wallTime'
import type { GameActivityRow } from '../tables'
import type { Span } from './windows'

/** A day on which games may take place. */
export interface Day {
  /** Any moment of the day, in ms. */
  date: number
  /** The day of the server, from 1. */
  opened: number
  /** The day that counts for most games: `opened` or, in the first days after a merge, the day since the merge. */
  counted: number
}
/** The number of days after a merge that are counted from the merge. */
const MERGED_DAYS = 7
/** `counted` of a `Day`. `merged` is the day since the merge, or less than 1 if there was none. */
export const countedDayOf = (opened: number, merged: number): number =>
  merged >= 1 && merged <= MERGED_DAYS ? merged : opened

/** The moment with a time of day ("20:30"), on the day of another moment or some days after it. */
export function timeOnDay(moment: number, time: string, days = 0): number {
  const [hour = 0, minute = 0] = time.split(':').map(Number)
  return wallHour(moment, hour, minute, days)
}

/** Whether no more players can enter today. Those inside can stay. */
export const isEntryClosed = ({ closes }: GameActivityRow, now: number): boolean =>
  closes !== undefined && wallHour(now, closes) < now

/**
 * Whether a game takes place on a day. `dayNumber` is the number before its hours ("6,20:00-21:00"), and `after` is
 * `activeDay`: the day after which weekly games begin.
 */
type Rule = (dayNumber: number, day: Day, after: number) => boolean
const isWeekday = (dayNumber: number, { date }: Day): boolean => dayNumber === DateUtils.getWeek(date)
/** The rule of weekly games whose first days are counted from the opening of the server, even after a merge. */
const weekly: Rule = (dayNumber, day, after) => isWeekday(dayNumber, day) && day.opened > after
/** The rules by `openType`. */
const rules: Record<number, Rule> = {
  0: () => true,
  1: (dayNumber, day, after) => isWeekday(dayNumber, day) && day.counted > after,
  2: (dayNumber, { counted }) => dayNumber === counted,
  5: (dayNumber, { opened }) => dayNumber === opened,
  8: weekly,
  10: weekly,
}

/** The times of a game on a day. */
export function openingsOn(
  day: Day,
  { openType = 0, activeDay = 0, closeOpenDay, timeRange = [] }: GameActivityRow,
): Span[] {
  if (closeOpenDay && day.counted >= closeOpenDay) return []
  return timeRange.flatMap(text => {
    // "6,20:00-21:00", or only the hours
    const parts = text.split(',')
    const dayNumber = Number(parts[0])
    const [from = '', to = ''] = (parts[1] ?? text).split('-')
    if (!rules[openType]?.(dayNumber, day, activeDay)) return []
    return { start: timeOnDay(day.date, from), end: timeOnDay(day.date, to) }
  })
}
