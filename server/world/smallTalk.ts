import { comesToday } from '../base/schedule'
import type { Game } from '../Game'

/** The lines that are true today: those about the evening's campfire are left out if there is none. */
export const trueToday = (game: Game, lines: readonly string[]): readonly string[] =>
  lines.filter(line => !line.includes('篝火') || comesToday(game, 'hd_gouhuo'))

/** The lines that the server's own characters have said, the latest at the end. */
const saidLines = new WeakMap<Game, string[]>()

/** A random line from the half of the lines that hasn't been said for the longest time. */
export function freshWords(game: Game, lines: readonly string[]): string | undefined {
  const said = saidLines.get(game) ?? []
  const oldest = trueToday(game, lines).toSorted((a, b) => said.indexOf(a) - said.indexOf(b))
  const line = oldest[Math.floor((game.settings.random() * oldest.length) / 2)]
  if (line) saidLines.set(game, [...said.filter(other => other !== line), line])
  return line
}
