import { CellType, QuickBarManager } from '../../combat/quickbar/QuickBarManager'
import { UserConst } from '../../config/UserConst'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import type { Node } from '../../engine/Node'
import type { QuickBarEntry } from '../../world/player/SelfData'

const { ITEM_CELL, SKILL_CELL } = CellType

/** The component on the nodes `cell0`, `cell1` and so on. Phone and desktop have different ones. */
interface Cell {
  updateData(slot: QuickBarEntry | undefined, index: number, type: CellType): void
}

interface Shown {
  /** The content to show, if it isn't that of the slot. */
  entry?: QuickBarEntry
  /** The type of the cell while it is empty. */
  whenEmpty?: CellType
}

/** Shows a quick slot in the cell with its number. */
export function showSlot(
  bar: Node,
  slot: number,
  { entry = GameAPI.me.quickBarList[slot], whenEmpty = SKILL_CELL }: Shown = {},
): void {
  const place = bar.find(`cell${slot}`)
  const cell = place?.getComponent('QuickBarCell2') ?? place?.getComponent('QuickCell')
  ;(cell as Cell | null | undefined)?.updateData(entry, slot, entry?.type ?? whenEmpty)
}

/** Shows the first `count` slots; those for skills come before those for items. */
export function showSlots(bar: Node, count: number, skills = count): void {
  for (let slot = 0; slot < count; slot++)
    showSlot(bar, slot, { whenEmpty: slot < skills ? SKILL_CELL : ITEM_CELL })
}

/** Puts a skill into the first free one of `slots` slots, unless it has one. If none is free, the player is told. */
export function takeSkill(bar: Node, id: string, slots: number): void {
  const entries = Array.from({ length: slots }, (_, slot) => QuickBarManager.getQuickItemByIndex(slot))
  if (entries.some(entry => String(entry?.id) === id)) return
  const free = entries.findIndex(entry => !entry?.id)
  if (free < 0) {
    QuickBarManager.showBarIsFull(id)
    return
  }
  QuickBarManager.saveQuickBarCellData(free, id, SKILL_CELL)
  showSlot(bar, free)
}

/** Puts an item into the first free slot from `from` up to `to`, which isn't included, unless it has one. */
export function takeItem(bar: Node, id: string, from: number, to: number): void {
  const ids = Array.from({ length: to }, (_, slot) => QuickBarManager.getQuickItemByIndex(slot)?.id)
  const free = ids.findIndex((held, slot) => slot >= from && !held)
  if (free < 0 || ids.some(held => String(held) === id)) return
  QuickBarManager.saveQuickBarCellData(free, id, ITEM_CELL)
  showSlot(bar, free)
}

/** Fills the desktop's item slots, if they have never held items, with the items in the slots of the phone. */
export function fillItemKeys(bar: Node, from: number, to: number): void {
  if (UserConfigManager.getConfigVal(UserConst.hadItemKeys, 0) === 1) return
  UserConfigManager.setConfig(UserConst.hadItemKeys, 1)
  const slots = GameAPI.me.quickBarList
  if (slots.slice(0, to).some(slot => slot?.id && slot.type === ITEM_CELL)) return
  for (const slot of slots.slice(to))
    if (slot?.id && slot.type === ITEM_CELL) takeItem(bar, String(slot.id), from, to)
}
