import ItemCell from '../../items/cells/ItemCell'
import type { Item } from '../../items/things/stock'
import { ComponentBase } from '../../ui/panels/UIBase'

/** An equipment slot on a page where it can be raised. */
export interface SlotLook {
  /** The name of the slot, or of the piece in it. */
  name: string
  /** The worn piece. */
  item: Item | undefined
  /** The picture of the empty slot. */
  emptyPicture: string
  /** The text for its level; empty before the first one. */
  level: string
  /** Whether it can be raised now. */
  isDue: boolean
}

export default class SlotCell extends ComponentBase {
  static override readonly className: string = 'SlotCell'

  readonly cell = this.part('ItemCell', ItemCell)
  readonly icon_buwei = this.sprite('icon_buwei')
  readonly txt_qhLv = this.label('txt_qhLv')
  readonly imgred = this.child('imgred')

  /** Shows the slot. `hasTip` is off in lists, where the piece's tip would get in the way of choosing. */
  show({ item, emptyPicture, level, isDue }: SlotLook, { isSelected = false, hasTip = false } = {}): void {
    this.cell.init(item, { isAuto: hasTip, scale: 1 })
    this.icon_buwei.node.active = !item
    if (!item) this.icon_buwei.frame = emptyPicture
    this.txt_qhLv.text = level
    this.imgred.active = isDue
    this.mark('selected', isSelected)
  }
}
