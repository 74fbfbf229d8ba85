import './WornSlots.css'
import type { ViewPlayerInfo } from '../../../protocol/codec'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TipsComp } from '../../ui/tips/TipsComp'
import BagCell from '../bag/BagCell'
import { placeOf, type Slot, showWorn, wornIn } from './wornSlot'

/** Slots of worn gear in a window of their own: the player's, or those of another player. */
export abstract class WornSlots extends UIPanel {
  protected abstract readonly slots: readonly Slot[]
  /** Nothing for the player's own. */
  otherPlayer: ViewPlayerInfo | null = null

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.WEIDUI_CHANGE, changed => {
      const isShown = this.slots.some(([container]) => changed.includes(container))
      if (isShown && this.node.running) this.updateEquips()
    })
  }

  override refresh(otherPlayer?: ViewPlayerInfo | null): void {
    this.otherPlayer = otherPlayer ?? null
    super.refresh()
  }
  override draw(): void {
    this.updateEquips()
  }

  updateEquips(): void {
    for (const [i, slot] of this.slots.entries()) this.#draw(i, slot)
    // the usual grid has places for ten
    for (const place of this.child('equipBox').children.slice(this.slots.length)) place.active = false
  }

  #draw(index: number, at: Slot): void {
    const cell = this.part(`equipBox/cell${index}/cell`, BagCell)
    const tip = this.part(`equipBox/cell${index}`, TipsComp)
    const item = wornIn(at, this.otherPlayer)
    this.sprite(`equipBox/cell${index}/place`).frame = item ? '' : placeOf(at)
    showWorn(cell, tip, at, item, { isFree: !this.otherPlayer })
  }
}
