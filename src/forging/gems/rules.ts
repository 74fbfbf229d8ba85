// What client and server agree on about gems.
import type { EquipGemRow } from './tables'

/** Worn gear has them. */
export const GEAR = 2
export const SLOTS = 10
export const HOLES = 4
/** It opens by itself, when the others hold enough, and takes gems of a type of its own. */
export const LAST_HOLE = 3
export const UNIVERSAL = 10

export interface Hole {
  /** 1 or 0. */
  isOpen: number
  /** Empty without a gem. */
  itemId: string
}
export type Holes = readonly Hole[]
type GemOf = (id: string) => EquipGemRow | undefined

/** A gem fits into an open hole that its row names, when no other hole of the slot has one of its type. */
export function fits(gem: EquipGemRow, holes: Holes, hole: number, gemOf: GemOf): boolean {
  const isElsewhere = holes.some(({ itemId }, i) => i !== hole && gemOf(itemId)?.gemType === gem.gemType)
  return holes[hole]?.isOpen === 1 && gem.gemPlace.includes(String(hole)) && !isElsewhere
}

/** The levels of a slot's ordinary gems together, and those of its universal ones. */
export function totals(holes: Holes, gemOf: GemOf): [ordinary: number, universal: number] {
  const sum: [number, number] = [0, 0]
  for (const { isOpen, itemId } of holes) {
    const gem = isOpen === 1 && gemOf(itemId)
    if (gem) sum[gem.gemType === UNIVERSAL ? 1 : 0] += gem.gemLv
  }
  return sum
}
