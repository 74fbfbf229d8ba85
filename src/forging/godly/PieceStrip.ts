import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import type { Item } from '../../items/things/stock'
import { ComponentBase } from '../../ui/panels/UIBase'

class Cell extends Row<Item> {
  readonly cell = this.part('cell', ItemCell)

  show(item: Item): void {
    this.cell.init(item, { showBinded: false })
  }
}

/**
 * A strip of items of which one is chosen, with buttons to turn pages. `data-size` is the number of items on a page.
 */
export default class PieceStrip extends ComponentBase {
  readonly cells = this.list('cells', Cell)
  readonly btnBack = this.button('btnBack', () => this.#turnBy(-this.size))
  readonly btnOn = this.button('btnOn', () => this.#turnBy(this.size))
  readonly size = Number(this.node.settings.size ?? 10)
  /** Called with the chosen item, or undefined if there is none. */
  onChoose: ((item: Item | undefined) => void) | null = null
  chosen: Item | undefined
  #items: readonly Item[] = []
  #first = 0

  override onLoad(): void {
    this.cells.selectedCallBack = (_row, _index, _before, item) => {
      this.chosen = item
      this.onChoose?.(item)
    }
  }

  /** Shows the items. The chosen one stays chosen unless `selectsFirst` is set, or it is gone. */
  show(items: readonly Item[], { selectsFirst = false } = {}): void {
    const kept = selectsFirst ? -1 : items.findIndex(({ realId }) => realId === this.chosen?.realId)
    const index = Math.max(0, kept)
    this.#items = items
    this.#first = index - (index % this.size)
    this.#draw()
    this.cells.select(index - this.#first)
  }

  #turnBy(by: number): void {
    this.#first += by
    this.#draw()
    // selects the chosen item only if it is on this page
    this.cells.selectedId = -1
    const index = this.#items.findIndex(({ realId }) => realId === this.chosen?.realId) - this.#first
    if (index in this.cells.data) this.cells.select(index)
  }

  #draw(): void {
    this.cells.data = this.#items.slice(this.#first, this.#first + this.size)
    this.btnBack.node.active = this.#first > 0
    this.btnOn.node.active = this.#first + this.size < this.#items.length
  }
}
