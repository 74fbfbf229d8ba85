// Random choices.
import type { Drop as Chance } from '../../src/world/tables'
import type { Game } from '../Game'
import type { Cell } from '../world/cells'

/** A random entry of the list; `undefined` if it is empty. */
export const anyOf = <T>({ settings }: Game, list: readonly T[]): T | undefined =>
  list[Math.floor(settings.random() * list.length)]

/** A random entry of the list; one with odds of 3 is chosen three times as often as one with 1. */
export function byOdds<T>(
  random: () => number,
  list: readonly T[],
  oddsOf: (entry: T) => number,
): T | undefined {
  let rest = random() * list.reduce((sum, entry) => sum + oddsOf(entry), 0)
  return list.find(entry => (rest -= oddsOf(entry)) < 0) ?? list.at(-1)
}

/** A random cell that is at most `columns` and `rows` away. */
export function randomCellNear({ settings }: Game, { x, y }: Cell, columns: number, rows = columns): Cell {
  const offset = (most: number) => Math.round((settings.random() * 2 - 1) * most)
  return { x: x + offset(columns), y: y + offset(rows) }
}

/** Rolls for each item separately, by its chance in percent, and returns those that were won. */
export const rollEach = ({ settings }: Game, chances: readonly Chance[]): Chance[] =>
  chances.filter(([, chance]) => settings.random() * 100 < chance)

/** A random number generator (Lehmer's) that returns the same numbers for the same seed. */
export function seeded(seed: number): () => number {
  let last = seed
  return () => (last = (last * 48_271) % 0x7fffffff) / 0x7fffffff
}
