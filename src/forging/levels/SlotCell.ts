import ItemCell from '../../items/cells/ItemCell'
import type { Item } from '../../items/things/stock'
import { ComponentBase } from '../../ui/panels/UIBase'

/** A slot of worn gear as it is raised. */
export interface SlotLook {
  /** What it is called. */
  name: string
  /** What is worn there. */
  item: Item | undefined
  /** The picture that stands there while nothing is. */
  place: string
  /** Its level, as it is written; none before the first. */
  level: string
  /** It can be raised now. */
  isDue: boolean
}

export default class SlotCell extends ComponentBase {
  static override readonly className: string = 'SlotCell'

  readonly cell = this.part('ItemCell', ItemCell)
  readonly icon_buwei = this.sprite('icon_buwei')
  readonly txt_qhLv = this.label('txt_qhLv')
  readonly imgred = this.child('imgred')

  /** The tip of a piece would be in the way where one chooses. */
  show({ item, place, level, isDue }: SlotLook, { isSelected = false, hasTip = false } = {}): void {
    this.cell.init(item, { isAuto: hasTip, scale: 1 })
    this.icon_buwei.node.active = !item
    if (!item) this.icon_buwei.frame = place
    this.txt_qhLv.text = level
    this.imgred.active = isDue
    this.mark('selected', isSelected)
  }
}
