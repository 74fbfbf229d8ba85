// Finds activities that run at the same time, so that players would have to choose between them. The build fails then.
import { openingsOn } from '../../src/activities/state/hours'
import type { GameActivityRow } from '../../src/activities/tables'

/** Activities of this many ms or longer don't count: players have time for another one besides. */
const LONG = 3_600_000
/** The number of days of a server that are checked. By then all weekly activities have begun. */
const DAYS = 30

/** One line for each two activities that overlap, on whichever weekday the server opened. */
export function findClashes(games: readonly GameActivityRow[]): string[] {
  const shown = games.filter(({ isHide }) => !isHide)
  const clashes = Array.from({ length: 7 * DAYS }, (_, i) => {
    const opened = 1 + (i % DAYS)
    const date = new Date(2030, 0, Math.floor(i / DAYS) + opened).getTime()
    const runs = shown
      .flatMap(game => openingsOn({ date, opened, counted: opened }, game).map(run => ({ ...run, game })))
      .filter(({ start, end }) => end - start < LONG)
    return runs.flatMap((run, i) =>
      runs
        .slice(i + 1)
        .filter(({ start, end }) => start < run.end && run.start < end)
        .map(other => `${run.game.name} and ${other.game.name} run at the same time`),
    )
  })
  return [...new Set(clashes.flat())]
}
