import type { Contest, Entrant } from '../../base/fights/Contest'

const isGone = ({ hasLeft }: Entrant): number => Number(hasLeft === true)

/** The best first; players who have walked out come last. */
export const placesOf = ({ entrants }: Contest): Entrant[] =>
  [...entrants.values()].sort(
    (a, b) => isGone(a) - isGone(b) || b.score - a.score || b.kills - a.kills || a.deaths - b.deaths,
  )

/** How many rows are sent. */
const SHOWN = 50

/** The standings, as the client lists them. */
export const standingsOf = (contest: Contest, order: readonly Entrant[], sides: readonly string[] = []) =>
  order.slice(0, SHOWN).map((one, i) => ({
    name: contest.playerOf(one)?.fullName ?? '',
    score: one.score,
    side: sides.indexOf(one.camp) + 1,
    kills: one.kills,
    deaths: one.deaths,
    rank: i + 1,
  }))
