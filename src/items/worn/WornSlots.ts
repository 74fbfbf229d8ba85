import './WornSlots.css'
import type { ViewPlayerInfo } from '../../../protocol/codec'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TipsComp } from '../../ui/tips/TipsComp'
import BagCell from '../bag/BagCell'
import { emptyPicture, type Slot, showWorn, wornIn } from './wornSlot'

/** The base of windows with slots of worn equipment: the player's, or those of another player. */
export abstract class WornSlots extends UIPanel {
  protected abstract readonly slots: readonly Slot[]
  /** The other player; null for the player's own equipment. */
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
    for (const [i, slot] of this.slots.entries()) this.#drawSlot(i, slot)
    // the page has ten cells
    for (const place of this.child('equipBox').children.slice(this.slots.length)) place.active = false
  }

  #drawSlot(index: number, position: Slot): void {
    const cell = this.part(`equipBox/cell${index}/cell`, BagCell)
    const tip = this.part(`equipBox/cell${index}`, TipsComp)
    const item = wornIn(position, this.otherPlayer)
    this.sprite(`equipBox/cell${index}/place`).frame = item ? '' : emptyPicture(position)
    showWorn(cell, tip, position, item, { isFree: !this.otherPlayer })
  }
}
