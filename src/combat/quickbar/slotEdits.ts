// What the editors of the quick bar do to their copies of its slots.
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import type { QuickBarEntry } from '../../world/player/SelfData'
import { type CellType, QuickBarManager } from './QuickBarManager'

/** A copy of some slots, which reaches the bar when one is done. */
export class SlotEdits {
  slots: QuickBarEntry[] = []
  #isChanged = false

  constructor(readonly type: CellType) {}

  /** Begins anew with what the bar holds. */
  begin(): void {
    this.slots = QuickBarManager.getQuickBarArrByQuickType(this.type)
    this.#isChanged = false
  }

  idAt(place: number): string {
    return String(this.slots[place]?.id ?? '')
  }

  /** Whatever else holds it is empty then. False when it is there already. */
  put(place: number, id: string | number): boolean {
    if (!this.slots[place] || this.idAt(place) === String(id)) return false
    for (const [i, slot] of this.slots.entries()) if (String(slot.id) === String(id)) this.#set(i)
    this.#set(place, id)
    return true
  }

  /** False when nothing was there. */
  empty(place: number): boolean {
    if (!this.idAt(place)) return false
    this.#set(place)
    return true
  }

  /** By the places within these slots. */
  reset(ids: Readonly<Record<number, string | number>>): void {
    for (const place of this.slots.keys()) this.#set(place, ids[place])
  }

  #set(place: number, id?: string | number): void {
    const { index = place } = this.slots[place] ?? {}
    this.slots[place] = { index, type: this.type, ...(id && { id }) }
    this.#isChanged = true
  }

  /** The whole bar is sent once, and only after a change. */
  save(): void {
    if (!this.#isChanged) return
    this.#isChanged = false
    for (const slot of this.slots) QuickBarManager.putRecord({ ...slot })
    QuickBarManager.saveQuickBarData()
    EventUtils.instance.emit(EventType.REFRESH_QUICKCELL)
  }
}
