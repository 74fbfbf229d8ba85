// The days and weeks of the calendar, and the days of the server.
import { dayLater, wallDate, wallTime } from '../../src/core/wallTime'
import type { Game } from '../Game'

const DAY = 86_400_000

/** By whose clocks all of it goes; it is the machine's own, or that of `TZ`. */
export const zoneHere = (): string => Intl.DateTimeFormat().resolvedOptions().timeZone

export const startOfDay = (moment: number): number => new Date(moment).setHours(0, 0, 0, 0)
/** The place of its day in the calendar, which is the same in all zones, and noon of that day here. */
export const dateOf = (moment: number): number => Math.floor(wallDate(moment).getTime() / DAY)
export const noonOf = (date: number): number => new Date(1970, 0, 1 + date, 12).getTime()
/** Weeks begin on Monday. */
export const startOfWeek = (moment: number): number =>
  dayLater(moment, -((new Date(moment).getDay() + 6) % 7))

// ---- since the server opened, and since it was merged with others: both begin with day 1; 0 is never ----

export const openDay = (game: Game): number =>
  Math.ceil(wallTime(game.store.kept.openTime, game.date()) / DAY)
/** That of another moment, to which midnight belongs. */
export const dayAt = ({ store }: Game, moment: number): number =>
  Math.max(1, Math.floor(wallTime(store.kept.openTime, moment) / DAY) + 1)
export function mergedDay(game: Game): number {
  const { merged } = game.store.kept
  return merged?.time ? Math.ceil(wallTime(merged.time, game.date()) / DAY) : 0
}
