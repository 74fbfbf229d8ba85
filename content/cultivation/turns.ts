// Levels for several branches that share one track, such as ten regalia: the steps of the track are dealt to them in
// turn.

import { columnsOf, increaseFrom, scaled } from '../items/sets'
import { makeRising, noStrength, shareAtLevel, step } from '../progression'
import type { Track, TrackLevel } from '../track'

/** A branch, and its share of the track. */
interface Branch {
  /** The number of levels of each branch. */
  levels: number
  /** The number of branches. */
  count: number
  /** The number of this branch, from 0. */
  place: number
  /** How many steps of the track come before all of these branches. */
  after?: number
}

/**
 * The first level counts for this many levels more than each further one, so that it is noticeable on each of many
 * branches.
 */
const AHEAD = 5

/** The levels of a branch. All branches give the same: their part of what these steps of the track give. */
export function levelsInTurn(track: Track, { levels, count, place, after = 0 }: Branch): TrackLevel[] {
  const { system, steps, material } = track
  const trackLevels = track.rows(trackLevel => trackLevel)
  const strengthAfter = (n: number) => (n ? step(system, n, steps).gives : noStrength)
  const whole = scaled(1 / count, increaseFrom(strengthAfter(after), strengthAfter(after + levels * count)))
  const given = makeRising(
    Array.from({ length: levels + 1 }, (_, level) => scaled(shareAtLevel(level, levels, AHEAD), whole)),
  )
  /** The first level costs a single piece of the material. The other levels cost the rest of the planned amount. */
  const piecesOf = ({ price }: TrackLevel, level: number): number =>
    level ? Math.round(((price?.[0]?.[1] ?? 1) * levels) / (levels - 1)) : 1
  return given.map((gives, level) => {
    // the step of the track that falls to this branch
    const trackLevel = level < levels ? trackLevels[after + level * count + place] : undefined
    return {
      level,
      gives: columnsOf(gives),
      coins: trackLevel?.coins ?? 0,
      due: trackLevel?.due ?? 0,
      ...(trackLevel && { price: [[material.id, piecesOf(trackLevel, level)]] }),
    }
  })
}
