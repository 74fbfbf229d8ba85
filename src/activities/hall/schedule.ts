// What the games of today have in store: which run, which are still to come, and which are over.
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { wallDate } from '../../core/wallTime'
import { getActivitysByShow } from '../links/queries'
import { ActiveManager } from '../state/ActiveManager'
import { countedDay } from '../state/ActiveTimes'
import { type Day, isShut, openingsOn } from '../state/hours'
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

/** Seconds after midnight, by the clock. */
function secondOf(moment: number): number {
  const date = wallDate(moment)
  return date.getUTCHours() * 3600 + date.getUTCMinutes() * 60
}

/** The next opening, else the last one. */
function entryOf(row: GameActivityRow, day: Day): Entry | null {
  const isOpen = (id: string) => ActiveManager.instance.activeIsOpen(id)
  const { id } = row
  const hasLocal = id === SIEGE || id === GREAT
  const isRound = rows('ActiveCfg').some(one => one.roundOf === id && isOpen(one.id))
  if (!isShut(row, day.date) && (isOpen(id) || isRound || (hasLocal && isOpen(`${id}_1`))))
    return { row, status: Turn.RUNNING, startTime: -1 }
  if (id === SIEGE && (isOpen(GREAT) || isOpen(`${GREAT}_1`))) return null
  const openings = openingsOn(day, row).sort((a, b) => a.start - b.start)
  const next = openings.find(({ start }) => start > day.date)
  const opening = next ?? openings.at(-1)
  return opening ? { row, startTime: secondOf(opening.start), status: next ? Turn.TO_COME : Turn.OVER } : null
}

/** What runs first, then what is to come, then what is over; each by its hour. */
export function scheduleOfToday(): Entry[] {
  const date = ServerTimeUtils.getSvrTime()
  const day = { date, opened: ServerTimeUtils.getOpenServerDay(), counted: countedDay() }
  return getActivitysByShow()
    .flatMap(row => entryOf(row, day) ?? [])
    .sort((a, b) => a.status - b.status || a.startTime - b.startTime)
}

/** The level that it takes, and how often one must have been reborn. */
export function getEnterStr({ enterlv = [] }: GameActivityRow): string {
  const [level = 0, lives = 0] = enterlv.map(Number)
  return `${lives > 0 ? `${lives}转` : ''}${level > 0 || lives <= 0 ? `${level}级` : ''}`
}
