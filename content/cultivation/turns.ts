// Several things that grow side by side and share one track: each step of it is a level of one of them.

import { beyond, columnsOf, scaled } from '../items/sets'
import { none, partAt, rising, step } from '../progression'
import type { Growing, Rung } from '../track'

interface Side {
  /** How many levels each of them has. */
  levels: number
  /** How many they are, and which of them this is, from 0. */
  of: number
  place: number
  /** The steps of the track that were made before these begin. */
  after?: number
}

/** How many extra levels the first one of each is worth, or one would press ten times and feel nothing. */
const AHEAD = 5

/** The levels of one of them. All give alike, each its part of what these steps of the track bring. */
export function levelsInTurn(track: Growing, { levels, of, place, after = 0 }: Side): Rung[] {
  const { system, steps, material } = track
  const rungs = track.rows(rung => rung)
  const until = (n: number) => (n ? step(system, n, steps).gives : none)
  const whole = scaled(1 / of, beyond(until(after), until(after + levels * of)))
  const given = rising(
    Array.from({ length: levels + 1 }, (_, level) => scaled(partAt(level, levels, AHEAD), whole)),
  )
  /** To begin with one takes a few minutes; what that saves the other levels cost. */
  const piecesOf = ({ price }: Rung, level: number): number =>
    level ? Math.round(((price?.[0]?.[1] ?? 1) * levels) / (levels - 1)) : 1
  return given.map((gives, level) => {
    const way = level < levels ? rungs[after + level * of + place] : undefined
    return {
      level,
      gives: columnsOf(gives),
      coins: way?.coins ?? 0,
      due: way?.due ?? 0,
      ...(way && { price: [[material.id, piecesOf(way, level)]] }),
    }
  })
}
