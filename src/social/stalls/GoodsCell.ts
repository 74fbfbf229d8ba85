import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import type { ShownItem } from '../../items/things/stock'

/** Something in a grid from which one chooses, with its price where it has one. */
export interface Goods {
  item: ShownItem
  /** By which it is found again when the grid was drawn anew. */
  key: string
  price?: number
}

export class GoodsCell<T extends Goods = Goods> extends Row<T | undefined> {
  readonly cell = this.part('cell', ItemCell)
  readonly txtPrice = this.label('txtPrice')

  show(goods: T | undefined): void {
    if (goods) this.cell.init(goods.item)
    else this.cell.clear()
    this.txtPrice.text = goods?.price ?? ''
  }
}
