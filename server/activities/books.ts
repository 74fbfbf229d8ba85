// What a player has done in activities that keep books of their own. A new run of one begins with nothing.

import { runOf } from '../base/schedule'
import { feature } from '../feature'
import type { Game } from '../Game'
import type { Player } from '../world/Player'

interface Book {
  /** The run, by its begin. */
  since: number
  /** What is done or claimed, once each. */
  done: readonly string[]
  counts: Readonly<Record<string, number>>
  /** Counts that begin anew with each day, and the day that they are of. */
  day: number
  today: Readonly<Record<string, number>>
}
declare module '../base/Role' {
  interface Role {
    feasts?: Record<string, Book>
  }
}

const sinceOf = (game: Game, id: string): number => runOf(game, id)?.start ?? 0

export function bookOf({ game, role }: Player, id: string): Book {
  const since = sinceOf(game, id)
  const book = role.feasts?.[id]
  if (book?.since !== since) return { since, done: [], counts: {}, day: game.today, today: {} }
  return book.day === game.today ? book : { ...book, day: game.today, today: {} }
}
function write(player: Player, id: string, change: Partial<Book>): void {
  player.role.feasts = { ...player.role.feasts, [id]: { ...bookOf(player, id), ...change } }
}

export const has = (player: Player, id: string, what: string): boolean =>
  bookOf(player, id).done.includes(what)
export const note = (player: Player, id: string, ...what: string[]): void =>
  write(player, id, { done: [...bookOf(player, id).done, ...what] })
export function add(player: Player, id: string, what: string, by = 1): void {
  const { counts, today } = bookOf(player, id)
  const more = (all: Readonly<Record<string, number>>) => ({ ...all, [what]: (all[what] ?? 0) + by })
  write(player, id, { counts: more(counts), today: more(today) })
}

export default feature({
  newDay({ game, role }) {
    for (const [id, { since }] of Object.entries(role.feasts ?? {}))
      if (since !== sinceOf(game, id)) delete role.feasts?.[id]
  },
})
