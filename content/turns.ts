// Several things that grow side by side and share one track: each step of it is a level of one of them.
import { step } from './progression'
import { beyond, columnsOf } from './sets'
import type { Growing, Rung } from './track'

/** The levels of one of them; `turn` says which step of the track a level is, from 1. */
export function levelsInTurn(track: Growing, levels: number, turn: (level: number) => number): Rung[] {
  const { system, steps, material } = track
  const rungs = track.rows(rung => rung)
  const given = (n: number) => (n ? step(system, n, steps).gives : { hp: 0, attack: 0, armour: 0 })
  const own = { hp: 0, attack: 0, armour: 0 }
  return Array.from({ length: levels + 1 }, (_, level) => {
    if (level) {
      const more = beyond(given(turn(level) - 1), given(turn(level)))
      for (const kind of ['hp', 'attack', 'armour'] as const) own[kind] += more[kind]
    }
    const way = level < levels ? rungs[turn(level + 1) - 1] : undefined
    return {
      level,
      gives: columnsOf(own),
      coins: way?.coins ?? 0,
      due: way?.due ?? 0,
      // here even the first one has its price
      ...(way && { price: way.price ?? [[material.id, 1]] }),
    }
  })
}
