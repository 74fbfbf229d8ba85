// The one rule for all that begins at its hour: nobody shall have to choose between two games.
import { openingsOn } from '../src/activities/state/hours'
import type { GameActivityRow } from '../src/activities/tables'

/** What lasts as long as this, in ms, waits for whoever comes late. */
const LONG = 3_600_000
/** Of a server: all that comes each week has begun by then. */
const DAY = 30

/** The games of a week that run at the same time, each two of them as a line. */
export function clashesOf(games: readonly GameActivityRow[]): string[] {
  const clashes = Array.from({ length: 7 }, (_, i) => {
    const date = new Date(2030, 0, 1 + i).getTime()
    const runs = games
      .filter(({ isHide }) => !isHide)
      .flatMap(game => openingsOn({ date, opened: DAY, counted: DAY }, game).map(run => ({ ...run, game })))
      .filter(({ start, end }) => end - start < LONG)
    return runs.flatMap((one, i) =>
      runs
        .slice(i + 1)
        .filter(({ start, end }) => start < one.end && one.start < end)
        .map(other => `${one.game.name} and ${other.game.name} run at the same time`),
    )
  })
  return [...new Set(clashes.flat())]
}
