import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import type { ShownItem } from '../../items/things/stock'

/** An item in a grid to choose from, perhaps with a price. */
export interface Goods {
  item: ShownItem
  /** Identifies the item when the grid is drawn again. */
  key: string
  price?: number
}

/** A cell of such a grid. It is empty without goods. */
export class GoodsCell<T extends Goods = Goods> extends Row<T | undefined> {
  readonly cell = this.part('cell', ItemCell)
  readonly txtPrice = this.label('txtPrice')

  show(goods: T | undefined): void {
    if (goods) this.cell.init(goods.item)
    else this.cell.clear()
    this.txtPrice.text = goods?.price ?? ''
  }
}
