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
/** A game in the list. */
export interface Entry {
  row: GameActivityRow
  status: GameStatus
  /** When it begins today, in seconds after midnight; -1 if it is running. */
  startTime: number
}

/**
 * A siege of this server and the one between servers, which replaces the other one while it runs. The present sieges
 * have other ids: see `ActiveTimes.ts`.
 */
const SIEGE = 'hd008'
const CROSS_SERVER_SIEGE = 'hd101'
/** Each siege can also run under a second id. */
const secondIdOf = (siege: string): string => `${siege}_1`

/** The time of day in seconds after midnight. */
function secondOf(moment: number): number {
  const date = wallDate(moment)
  return date.getUTCHours() * 3600 + date.getUTCMinutes() * 60
}

/** Whether a game, one of its rounds or a siege with its second id is running. */
function isRunning(id: string): boolean {
  const isOpen = (game: string) => ActiveManager.instance.activeIsOpen(game)
  const isSiege = id === SIEGE || id === CROSS_SERVER_SIEGE
  if (isOpen(id) || (isSiege && isOpen(secondIdOf(id)))) return true
  return rows('ActiveCfg').some(round => round.roundOf === id && isOpen(round.id))
}

/** The entry of a game with its next time today, otherwise its last one. None if it doesn't take place today. */
function entryOf(row: GameActivityRow, day: Day): Entry | null {
  if (isRunning(row.id) && !isEntryClosed(row, day.date))
    return { row, status: GameStatus.RUNNING, startTime: -1 }
  if (row.id === SIEGE && isRunning(CROSS_SERVER_SIEGE)) return null
  const openings = openingsOn(day, row).sort((a, b) => a.start - b.start)
  const next = openings.find(({ start }) => start > day.date)
  const opening = next ?? openings.at(-1)
  if (!opening) return null
  return { row, startTime: secondOf(opening.start), status: next ? GameStatus.TO_COME : GameStatus.OVER }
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
  const livesText = lives > 0 ? `${lives}转` : ''
  // without any condition the text is "0级"
  const levelText = level > 0 || lives <= 0 ? `${level}级` : ''
  return livesText + levelText
}
