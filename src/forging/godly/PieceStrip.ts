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

/** Things of which one is chosen, a page at a time. `data-size` is how many a page has, in two lines. */
export default class PieceStrip extends ComponentBase {
  readonly cells = this.list('cells', Cell)
  readonly btnBack = this.button('btnBack', () => this.#turn(-this.size))
  readonly btnOn = this.button('btnOn', () => this.#turn(this.size))
  readonly size = Number(this.node.settings.size ?? 10)
  /** Hears of the chosen one, and when there is none. */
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

  /** What is chosen stays so while others come and go; `anew`, the first one is. */
  show(items: readonly Item[], { anew = false } = {}): void {
    const kept = anew ? -1 : items.findIndex(({ realId }) => realId === this.chosen?.realId)
    const index = Math.max(0, kept)
    this.#items = items
    this.#first = index - (index % this.size)
    this.#draw()
    this.cells.select(index - this.#first)
  }

  #turn(by: number): void {
    this.#first += by
    this.#draw()
    // the chosen one may be on another page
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
