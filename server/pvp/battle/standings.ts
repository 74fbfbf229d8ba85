import type { Contest, Entrant } from '../../base/fights/Contest'

const leftLast = (a: Entrant, b: Entrant): number => Number(a.hasLeft === true) - Number(b.hasLeft === true)

/** The entrants of a contest, the best first. Players who have left it come last. */
export const placesOf = ({ entrants }: Contest): Entrant[] =>
  [...entrants.values()].sort(
    (a, b) => leftLast(a, b) || b.score - a.score || b.kills - a.kills || a.deaths - b.deaths,
  )

/** Whether an entrant has won; `undefined` after a draw. One who left before the end has lost in any case. */
export function hasWon({ camp, hasLeft }: Entrant, winner: string | undefined): boolean | undefined {
  if (hasLeft) return false
  return winner === undefined ? undefined : camp === winner
}

/** The result of a fight in messages: 1 for a victory, and 2 for a defeat or a draw. */
export const resultCode = (isWon = false): number => (isWon ? 1 : 2)

/** Rows of the standings that clients are sent. */
const SHOWN = 50

/** The standings for messages. The side is 1 or 2; 0 where everybody fights for himself. */
export const standingsOf = (contest: Contest, order: readonly Entrant[], sides: readonly string[] = []) =>
  order.slice(0, SHOWN).map((entrant, i) => ({
    name: contest.playerOf(entrant)?.fullName ?? '',
    score: entrant.score,
    side: sides.indexOf(entrant.camp) + 1,
    kills: entrant.kills,
    deaths: entrant.deaths,
    rank: i + 1,
  }))
