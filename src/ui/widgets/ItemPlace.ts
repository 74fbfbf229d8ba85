import { PoolManager, PoolType } from '../../core/PoolManager'
import type { ItemRecord } from '../../needs/itemManager'
import type { ItemCellView } from '../dragging/DragCell'
import { ComponentBase } from '../panels/UIBase'

/** An item to show: one that a player owns, or an id with an amount. */
type ShownItem = ItemRecord & { count?: number; isBinded?: number }

/** Options of the item slot. */
interface CellLook {
  showCount?: boolean
  showBinded?: boolean
}

/** A place in a window that shows an item. It takes a slot from the pool, which the `items` room provides. */
export class ItemPlace extends ComponentBase {
  static override readonly className: string = 'ItemPlace'

  #cell: ItemCellView | null = null

  /** The item slot. Null if the `items` room isn't loaded yet. */
  get cell(): ItemCellView | null {
    if (this.#cell) return this.#cell
    const node = PoolManager.create(PoolType.ItemCell)
    this.#cell = (node?.getComponent('ItemCell') as ItemCellView | null | undefined) ?? null
    if (node) this.node.addChild(node)
    return this.#cell
  }

  /** Shows an item; null empties the slot. */
  init(item: ShownItem | null, look: CellLook = {}): void {
    if (item) this.cell?.init(item, look)
    else this.#cell?.clear()
  }

  override onDestroy(): void {
    if (this.#cell) PoolManager.recycle(this.#cell.node, PoolType.ItemCell)
    this.#cell = null
  }
}
