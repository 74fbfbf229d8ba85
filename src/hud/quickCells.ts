import { GameAPI } from '../core/GameAPI'
import type { Node } from '../engine/Node'
import type { QuickBarEntry } from '../world/SelfData'

/** What a slot of the quick bar holds. */
export const ITEM_CELL = 1
export const SKILL_CELL = 2

/** What stands on the places `cell0`, `cell1` ... once it is built. */
interface QuickCell {
  updateData(slot: QuickBarEntry | undefined, index: number, type: number): void
}

/** Shows a slot of the quick bar, or something else in its place, in the cell of that number. */
export function showSlot(
  bar: Node,
  slot: number,
  entry = GameAPI.selfData?.quickBarList[slot],
  whenEmpty = SKILL_CELL,
): void {
  const place = bar.find(`cell${slot}`)
  const cell = place?.getComponent('QuickBarCell2') ?? place?.getComponent('QuickCell')
  ;(cell as QuickCell | null | undefined)?.updateData(entry, slot, entry?.type ?? whenEmpty)
}

/** The first so many slots; skills come before items. */
export function showSlots(bar: Node, count: number, skills = count): void {
  for (let slot = 0; slot < count; slot++)
    showSlot(bar, slot, undefined, slot < skills ? SKILL_CELL : ITEM_CELL)
}
