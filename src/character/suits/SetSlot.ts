import type { ViewPlayerInfo } from '../../../protocol/codec'
import BagCell from '../../items/bag/BagCell'
import { getEquipConfigById } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import { emptyPicture, type Slot, showWorn, wornIn } from '../../items/worn/wornSlot'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TipsComp } from '../../ui/tips/TipsComp'

/** A slot of a set with its piece. An empty slot shows a picture of the missing piece. */
export default class SetSlot extends ComponentBase {
  static override readonly className: string = 'SetSlot'

  readonly DragCell = this.part('DragCell', BagCell)
  readonly tip = this.part('DragCell', TipsComp)
  readonly rep_img = this.sprite('rep_img')
  readonly txtName = this.label('txtName')

  /** Returns the worn piece. */
  show(slot: Slot, name: string, other?: ViewPlayerInfo | null): Item | undefined {
    const item = wornIn(slot, other) ?? undefined
    this.rep_img.frame = item ? '' : emptyPicture(slot)
    this.rep_img.node.active = !item
    this.txtName.text = name
    this.mark('worn', !!item)
    showWorn(this.DragCell, this.tip, slot, item, { isFree: !other })
    return item
  }
}

/** The tier of a worn piece; 0 for an empty slot. */
export const tierOf = (item: Item | undefined): number =>
  item ? (getEquipConfigById(item.id)?.itemLv ?? 0) : 0
