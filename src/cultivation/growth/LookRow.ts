import { COLOR_CONST } from '../../config/enums'
import { Row } from '../../engine/page/View'
import { ItemManager } from '../../items/things/ItemManager'

/** A look, such as one of the wings, in the list of all looks of its kind. */
interface LookEntry {
  name: string
  /** The item that unlocks the look; its icon is shown. */
  item: string | number
  isOwned: boolean
  /** The player can unlock it now. */
  isDue: boolean
  /** Replaces the text "已激活" or "未激活". */
  state?: string
}

/**
 * A row of the list of looks, with a red dot while the look can be unlocked:
 * `<button class="card row"><i class="slot" data-node="imgHead"></i><span class="col"><b data-node="txtSkinName"></b>
 * <span data-node="txtSkinStatus"></span></span></button>`.
 */
export class LookRow extends Row<LookEntry> {
  readonly imgHead = this.sprite('imgHead')
  readonly txtSkinName = this.label('txtSkinName')
  readonly txtSkinStatus = this.label('txtSkinStatus')

  show({ name, item, isOwned, isDue, state }: LookEntry): void {
    this.txtSkinName.text = name
    this.txtSkinStatus.text = state ?? (isOwned ? '已激活' : '未激活')
    this.txtSkinStatus.color = isOwned ? COLOR_CONST.GREEN : COLOR_CONST.GRAY
    void this.imgHead.load(ItemManager.getItemIcon(item))
    this.imgHead.gray = !isOwned
    this.mark('news', isDue)
  }
}
