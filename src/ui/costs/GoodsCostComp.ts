import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { Row } from '../../engine/page/View'
import { itemManager } from '../../needs/itemManager'
import { ComponentBase } from '../panels/UIBase'
import { ItemPlace } from '../widgets/ItemPlace'
import { costText } from './costText'

/** An item, and how many pieces of it something costs. */
export type Cost = readonly [itemId: string | number, count: number]

class GoodsRow extends Row<Cost> {
  readonly cell = this.part('cell', ItemPlace)
  readonly txtCount = this.rich('txtCount')

  show([id, count]: Cost): void {
    this.cell.init({ id, count: 1 }, { showCount: false })
    this.txtCount.text = costText(itemManager.getAllItemCountById(id), Number(count))
  }
}

/** A list of the items that something costs, each in its own slot. */
export default class GoodsCostComp extends ComponentBase {
  static override readonly className: string = 'GoodsCostComp'

  readonly rows = this.list('list', GoodsRow)

  override onLoad(): void {
    EventProxy.create(this.node).addEvent(EventType.ITEM_CHANGE, () => this.rows.updateAll())
  }

  /** Sets the items. Without any, the list is empty. */
  init(items?: readonly Cost[] | null): void {
    this.rows.data = items ?? []
  }
}
