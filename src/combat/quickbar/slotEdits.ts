import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import type { QuickBarEntry } from '../../world/player/SelfData'
import { type CellType, QuickBarManager } from './QuickBarManager'

/** Edits copies of some slots for the settings pages of the quick bar. `save` writes them back. */
export class SlotEdits {
  slots: QuickBarEntry[] = []
  #isChanged = false

  constructor(readonly type: CellType) {}

  /** Copies the current slots of the bar. */
  begin(): void {
    this.slots = QuickBarManager.getQuickBarArrByQuickType(this.type)
    this.#isChanged = false
  }

  idAt(position: number): string {
    return String(this.slots[position]?.id ?? '')
  }

  /** Moves a skill or item to a position. Returns false if it is there already. */
  put(position: number, id: string | number): boolean {
    if (!this.slots[position] || this.idAt(position) === String(id)) return false
    for (const [i, slot] of this.slots.entries()) if (String(slot.id) === String(id)) this.#set(i)
    this.#set(position, id)
    return true
  }

  /** Empties a position, and returns false if it was empty. */
  empty(position: number): boolean {
    if (!this.idAt(position)) return false
    this.#set(position)
    return true
  }

  /** Replaces all slots. The ids are given by their positions. */
  reset(ids: Readonly<Record<number, string | number>>): void {
    for (const position of this.slots.keys()) this.#set(position, ids[position])
  }

  #set(position: number, id?: string | number): void {
    const { index = position } = this.slots[position] ?? {}
    this.slots[position] = { index, type: this.type, ...(id && { id }) }
    this.#isChanged = true
  }

  /** Writes the slots back, and saves the bar if anything has changed. */
  save(): void {
    if (!this.#isChanged) return
    this.#isChanged = false
    for (const slot of this.slots) QuickBarManager.putRecord({ ...slot })
    QuickBarManager.saveQuickBarData()
    EventUtils.instance.emit(EventType.REFRESH_QUICKCELL)
  }
}
