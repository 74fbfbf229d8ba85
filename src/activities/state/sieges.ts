// When the next siege begins, by its rows in the list of scheduled games.
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { wallTime } from '../../core/wallTime'
import type { GameActivityRow } from '../tables'

const DAY = 86_400_000
/** The wait for what isn't planned. */
const NEVER = 9_999_999_999

/** 0 while it runs, null when none is planned; and the ms until then. */
export type NextStart = [start: number | null, wait: number]

const now = (): number => ServerTimeUtils.svrCurTime
/** That hour of the day on which a moment lies, or of another day counted from there. */
function at(moment: number, time: string, days = 0): number {
  const [hour = 0, minute = 0] = time.split(':').map(Number)
  const date = new Date(moment)
  date.setDate(date.getDate() + days)
  return date.setHours(hour, minute, 0, 0)
}

export const getTodayHourMinTime = (hour: number, minute: number): number => at(now(), `${hour}:${minute}`)
/** The day of the server at that moment of today. */
export const getOpenServerDayYuGao = (hour: number, minute: number): number =>
  dayOf(getTodayHourMinTime(hour, minute))
export const dayOf = (moment: number): number =>
  Math.ceil(wallTime(ServerTimeUtils.openServerTime, moment) / DAY)

/** Of a game that comes each day: today's hours, or those of tomorrow when they are over. */
export function GetTimeStamp(range: string, openType: number): [start: number, end: number] {
  if (openType !== 0) return [0, 0]
  const [from = '', to = ''] = range.split('-')
  const later = now() > at(now(), to) ? 1 : 0
  return [at(now(), from, later), at(now(), to, later)]
}

/** Once, on a day of the server. */
const once = (day: number, time: string): number => at(ServerTimeUtils.openServerTime, time, day - 1)

/** On a weekday, but not in the first days of a server. */
function weekly(day: number, time: string, activeDay = 0): number {
  let days = (day - new Date(now()).getDay() + 7) % 7
  if (days + dayOf(at(now(), time)) <= activeDay) days += 7
  const start = at(now(), time, days)
  return start < now() ? at(now(), time, days + 7) : start
}

type Rule = (day: number, time: string, row: GameActivityRow) => number
const onWeekday: Rule = (day, time, { activeDay }) => weekly(day, time, activeDay)
/** By `openType`, the rules that the sieges of a kind know. */
export const ofServer: Record<number, Rule> = { 1: onWeekday, 5: once, 10: onWeekday }
export const acrossServers: Record<number, Rule> = { 10: onWeekday }

/** The first start among the rows. Those of each day count where `isDaily` says so. */
export function nextStart(
  rows: readonly GameActivityRow[],
  rules: Record<number, Rule>,
  isOpen: (id: string) => boolean,
  isDaily = false,
): NextStart {
  let next: NextStart = [null, NEVER]
  for (const row of rows) {
    const { id, openType = 0, timeRange = [] } = row
    if (isOpen(id)) return [0, next[1]]
    for (const text of timeRange) {
      if (openType === 0) {
        if (!isDaily) continue
        const [start] = GetTimeStamp(text, 0)
        next = [start, Math.max(0, start - now())]
        continue
      }
      const [day = '', hours = ''] = text.split(',')
      const [time] = hours.split('-')
      if (!time) return [null, NEVER]
      const start = rules[openType]?.(Number(day), time, row) ?? 0
      if (start >= now() && start - now() < next[1]) next = [start, start - now()]
    }
  }
  return next
}
