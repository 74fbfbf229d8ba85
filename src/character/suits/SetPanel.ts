import type { ViewPlayerInfo } from '../../../protocol/codec'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { ItemIndex } from '../../items/things/ItemConst'
import type { Item } from '../../items/things/stock'
import { UIPanel } from '../../ui/panels/UIPanel'
import SetSlot from './SetSlot'

/** A window with all slots of a set of gear, and the set's bonus. */
export abstract class SetPanel extends UIPanel {
  protected abstract readonly container: ItemIndex
  protected abstract readonly slots: readonly SetSlot[]
  /** The names of the slots. */
  protected abstract readonly names: readonly string[]
  /** The player whose set is shown; null for one's own. */
  otherPlayer: ViewPlayerInfo | null = null
  /** The worn pieces, by slot. */
  protected worn: (Item | undefined)[] = []

  /** The first `count` slots of the set. `path` gives the place of each in the layout. */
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
  /** Shows the bonus of the set. */
  protected abstract showSet(): void
}
