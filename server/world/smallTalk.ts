import { comesToday } from '../base/schedule'
import type { Game } from '../Game'

/** Without those that promise an evening at the fire in the city, when this day has none any more. */
export const trueToday = (game: Game, lines: readonly string[]): readonly string[] =>
  lines.filter(line => !line.includes('篝火') || comesToday(game, 'hd_gouhuo'))

/** What the server's own characters said, the latest at the end. */
const heard = new WeakMap<Game, string[]>()

/** One of these lines, from the half that nobody has said for the longest time. */
export function freshWords(game: Game, lines: readonly string[]): string | undefined {
  const before = heard.get(game) ?? []
  const oldest = trueToday(game, lines).toSorted((a, b) => before.indexOf(a) - before.indexOf(b))
  const words = oldest[Math.floor((game.settings.random() * oldest.length) / 2)]
  if (words) heard.set(game, [...before.filter(line => line !== words), words])
  return words
}
