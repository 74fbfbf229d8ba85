// The days of the server: since it opened, and since it was merged with others. Both begin with day 1; 0 is never.
import type { Game } from '../Game'

const DAY = 86_400_000

export const openDay = (game: Game): number => Math.ceil((game.date() - game.store.kept.openTime) / DAY)
export function mergedDay(game: Game): number {
  const { merged } = game.store.kept
  return merged ? Math.ceil((game.date() - merged.time) / DAY) : 0
}
