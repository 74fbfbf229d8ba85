import type { ViewPlayerInfo } from '../../../protocol/codec'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { ItemIndex } from '../../items/things/ItemConst'
import type { Item } from '../../items/things/stock'
import { UIPanel } from '../../ui/panels/UIPanel'
import SetSlot from './SetSlot'

/** A window about one set: a board with all its slots, and how far the set is. */
export abstract class SetPanel extends UIPanel {
  protected abstract readonly container: ItemIndex
  protected abstract readonly slots: readonly SetSlot[]
  /** What the slots go by. */
  protected abstract readonly names: readonly string[]
  /** Nothing for the player's own. */
  otherPlayer: ViewPlayerInfo | null = null
  /** What is worn, by slot. */
  protected worn: (Item | undefined)[] = []

  protected slotsAt(count: number, path: (slot: number) => string): SetSlot[] {
    return Array.from({ length: count }, (_, slot) => this.part(path(slot), SetSlot))
  }

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.WEIDUI_CHANGE, changed => {
      if (this.node.running && changed.includes(this.container)) this.fill()
    })
  }

  override refresh(otherPlayer?: ViewPlayerInfo | null): void {
    this.otherPlayer = otherPlayer ?? null
    super.refresh()
  }
  override draw(): void {
    this.fill()
  }

  protected fill(): void {
    this.worn = this.slots.map((cell, slot) =>
      cell.show([this.container, slot], this.names[slot] ?? '', this.otherPlayer),
    )
    this.showSet()
  }
  /** How far the set is, and what it gives. */
  protected abstract showSet(): void
}
