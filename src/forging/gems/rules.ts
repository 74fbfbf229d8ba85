// The rules of gems that client and server share.
import { ItemIndex } from '../../items/things/ItemConst'
import type { EquipGemRow } from './tables'

/** The container whose slots hold gems. */
export const GEAR = ItemIndex.equip
/** The number of slots that hold gems. */
export const SLOTS = 10
/** The number of holes in each slot. */
export const HOLES = 4
/** The last hole opens by itself, and only holds universal gems. */
export const LAST_HOLE = 3
/** The `gemType` of universal gems. */
export const UNIVERSAL = 10

/** A hole for a gem, as messages describe it. */
export interface Hole {
  /** 1 or 0. */
  isOpen: number
  /** The gem, or an empty text. */
  itemId: string
}
export type Holes = readonly Hole[]
type GemOf = (id: string) => EquipGemRow | undefined

/** Whether a gem fits: the hole is open, the gem's row lists it, and the slot has no other gem of that type. */
export function fits(gem: EquipGemRow, holes: Holes, hole: number, gemOf: GemOf): boolean {
  const isElsewhere = holes.some(({ itemId }, i) => i !== hole && gemOf(itemId)?.gemType === gem.gemType)
  return holes[hole]?.isOpen === 1 && gem.gemPlace.includes(String(hole)) && !isElsewhere
}

/** The sum of the levels of a slot's ordinary gems, and that of its universal ones. */
export function totals(holes: Holes, gemOf: GemOf): [ordinary: number, universal: number] {
  const sum: [number, number] = [0, 0]
  for (const { isOpen, itemId } of holes) {
    const gem = isOpen === 1 && gemOf(itemId)
    if (gem) sum[gem.gemType === UNIVERSAL ? 1 : 0] += gem.gemLv
  }
  return sum
}
