// The list of today's games: running ones, later ones, and those that are over.
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { wallDate } from '../../core/wallTime'
import { getActivitysByShow } from '../links/shownGames'
import { ActiveManager } from '../state/ActiveManager'
import { countedDay } from '../state/ActiveTimes'
import { type Day, isEntryClosed, openingsOn } from '../state/hours'
import type { GameActivityRow } from '../tables'

/** The state of a game. Games are listed in this order. */
export enum GameStatus {
  RUNNING = 0,
  TO_COME = 1,
  OVER = 2,
}
export interface Entry {
  row: GameActivityRow
  status: GameStatus
  /** When it begins today, in seconds after midnight; -1 if it is running. */
  startTime: number
}

/** The siege of the own server and the one between servers. The latter replaces the former while it runs. */
const SIEGE = 'hd008'
const CROSS_SERVER_SIEGE = 'hd101'

/** The time of day in seconds after midnight. */
function secondOf(moment: number): number {
  const date = wallDate(moment)
  return date.getUTCHours() * 3600 + date.getUTCMinutes() * 60
}

/** The entry of a game with its next time today, otherwise its last one. None if it isn't open today. */
function entryOf(row: GameActivityRow, day: Day): Entry | null {
  const isOpen = (id: string) => ActiveManager.instance.activeIsOpen(id)
  const { id } = row
  const isSiege = id === SIEGE || id === CROSS_SERVER_SIEGE
  const isRoundOpen = rows('ActiveCfg').some(round => round.roundOf === id && isOpen(round.id))
  if (!isEntryClosed(row, day.date) && (isOpen(id) || isRoundOpen || (isSiege && isOpen(`${id}_1`))))
    return { row, status: GameStatus.RUNNING, startTime: -1 }
  if (id === SIEGE && (isOpen(CROSS_SERVER_SIEGE) || isOpen(`${CROSS_SERVER_SIEGE}_1`))) return null
  const openings = openingsOn(day, row).sort((a, b) => a.start - b.start)
  const next = openings.find(({ start }) => start > day.date)
  const opening = next ?? openings.at(-1)
  return opening
    ? { row, startTime: secondOf(opening.start), status: next ? GameStatus.TO_COME : GameStatus.OVER }
    : null
}

/** The games in the order of their states, and then of their times. */
export function scheduleOfToday(): Entry[] {
  const date = ServerTimeUtils.getSvrTime()
  const day = { date, opened: ServerTimeUtils.getOpenServerDay(), counted: countedDay() }
  return getActivitysByShow()
    .flatMap(row => entryOf(row, day) ?? [])
    .sort((a, b) => a.status - b.status || a.startTime - b.startTime)
}

/** The text about the minimum level, and how often the player must have been reborn. */
export function getEnterStr({ enterlv = [] }: GameActivityRow): string {
  const [level = 0, lives = 0] = enterlv.map(Number)
  return `${lives > 0 ? `${lives}转` : ''}${level > 0 || lives <= 0 ? `${level}级` : ''}`
}
