// The cells that show the quick slots. `QuickBarManager` knows which slots phones and keyboards have.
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
  { entry = QuickBarManager.getQuickItemByIndex(slot), whenEmpty = SKILL_CELL }: Shown = {},
): void {
  const node = bar.find(`cell${slot}`)
  const cell = node?.getComponent('QuickBarCell2') ?? node?.getComponent('QuickCell')
  ;(cell as Cell | null | undefined)?.updateData(entry, slot, entry?.type ?? whenEmpty)
}

/** Shows the first `count` slots: `skills` slots that are meant for skills, then those for items. */
export function showSlots(bar: Node, { count, skills = count }: { count: number; skills?: number }): void {
  for (let slot = 0; slot < count; slot++)
    showSlot(bar, slot, { whenEmpty: slot < skills ? SKILL_CELL : ITEM_CELL })
}

/** Puts a skill into the first free one of `slots` slots, unless it has one. If none is free, the player is told. */
export function placeSkill(bar: Node, id: string, slots: number): void {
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

/** Some slots of a bar: from `from` up to `to`, which isn't included. */
interface SlotRange {
  from: number
  to: number
}

/** Puts an item into the first free slot of a range, unless it has one. */
export function placeItem(bar: Node, id: string, { from, to }: SlotRange): void {
  const ids = Array.from({ length: to }, (_, slot) => QuickBarManager.getQuickItemByIndex(slot)?.id)
  const free = ids.findIndex((held, slot) => slot >= from && !held)
  if (free < 0 || ids.some(held => String(held) === id)) return
  QuickBarManager.saveQuickBarCellData(free, id, ITEM_CELL)
  showSlot(bar, free)
}

/**
 * Copies the items of the phone's slots to the desktop's, once per character, unless these hold an item already. The
 * phone's slots have higher numbers, which the desktop doesn't show.
 */
export function copyPhoneItems(bar: Node, itemSlots: SlotRange): void {
  if (UserConfigManager.getConfigVal(UserConst.hadItemKeys, 0) === 1) return
  UserConfigManager.setConfig(UserConst.hadItemKeys, 1)
  const isItem = (slot: QuickBarEntry | undefined) => Boolean(slot?.id) && slot?.type === ITEM_CELL
  const desktopSlots = GameAPI.me.quickBarList.slice(0, itemSlots.to)
  const phoneSlots = GameAPI.me.quickBarList.slice(itemSlots.to)
  if (desktopSlots.some(isItem)) return
  for (const slot of phoneSlots.filter(isItem)) placeItem(bar, String(slot?.id), itemSlots)
}
