import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import type { Choosable } from './Choice'

/** An item that can be chosen: `<div><i data-prefab="component/ItemCell" data-node="item"></i></div>`. */
export class ChoiceRow extends Row<Choosable | undefined> {
  readonly item = this.part('item', ItemCell)

  show(entry: Choosable | undefined): void {
    this.item.init(entry?.item, { isAuto: false, doubleAble: false })
    this.item.registerHandler({ click: () => entry?.tick() })
    this.item.setSelected(entry?.isChosen === true)
  }
}
