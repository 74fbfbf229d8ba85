// What the games of today have in store: which run, which are still to come, and which are over.
import { DateUtils } from '../../core/DateUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { getActivitysByShow } from '../links/queries'
import { ActiveManager } from '../state/ActiveManager'
import { countedDay } from '../state/ActiveTimes'
import type { GameActivityRow } from '../tables'

export enum Turn {
  RUNNING = 0,
  TO_COME = 1,
  OVER = 2,
}
export interface Entry {
  row: GameActivityRow
  status: Turn
  /** Today's begin, in seconds after midnight; -1 for what runs. */
  startTime: number
}

/** Local games, whose turn is that of the ones between servers while these run. */
const SIEGE = 'hd008'
const GREAT = 'hd101'

interface Today {
  weekday: number
  seconds: number
  openDay: number
  /** The one that counts. */
  day: number
}
function today(): Today {
  const now = ServerTimeUtils.getSvrTime()
  return {
    weekday: DateUtils.getWeek(now),
    seconds: Math.floor((now - new Date(now).setHours(0, 0, 0, 0)) / 1000),
    openDay: ServerTimeUtils.getOpenServerDay(),
    day: countedDay(),
  }
}

/** The openings of today, in seconds after midnight. An entry is "20:00-21:00", or "6,20:00-21:00" on a certain day. */
function openingsOf(
  { openType = 0, activeDay = 0, timeRange = [] }: GameActivityRow,
  today: Today,
): number[] {
  const isOn = (day: number): boolean => {
    if (openType === 2) return day === today.day
    const begun = { 1: today.day > activeDay, 8: today.openDay > activeDay }[openType]
    return begun === true && day === today.weekday
  }
  return timeRange.flatMap(range => {
    const parts = (range.split('-')[0] ?? '').split(',')
    const [hours = 0, minutes = 0] = (parts.at(-1) ?? '').split(':').map(Number)
    return openType === 0 || isOn(Number(parts[0])) ? hours * 3600 + minutes * 60 : []
  })
}

/** The next opening, else the last one. */
function entryOf(row: GameActivityRow, now: Today): Entry | null {
  const isOpen = (id: string) => ActiveManager.instance.activeIsOpen(id)
  const { id, closeOpenDay } = row
  const hasLocal = id === SIEGE || id === GREAT
  if (isOpen(id) || (hasLocal && isOpen(`${id}_1`))) return { row, status: Turn.RUNNING, startTime: -1 }
  if (id === SIEGE && (isOpen(GREAT) || isOpen(`${GREAT}_1`))) return null
  if (closeOpenDay && now.day >= closeOpenDay) return null
  const openings = openingsOf(row, now).sort((a, b) => a - b)
  const next = openings.find(start => start > now.seconds)
  const startTime = next ?? openings.at(-1)
  return startTime === undefined
    ? null
    : { row, startTime, status: next === undefined ? Turn.OVER : Turn.TO_COME }
}

/** What runs first, then what is to come, then what is over; each by its hour. */
export function scheduleOfToday(): Entry[] {
  const now = today()
  return getActivitysByShow()
    .flatMap(row => entryOf(row, now) ?? [])
    .sort((a, b) => a.status - b.status || a.startTime - b.startTime)
}

/** The level that it takes, and how often one must have been reborn. */
export function getEnterStr({ enterlv = [] }: GameActivityRow): string {
  const [level = 0, lives = 0] = enterlv.map(Number)
  return `${lives > 0 ? `${lives}转` : ''}${level > 0 || lives <= 0 ? `${level}级` : ''}`
}
