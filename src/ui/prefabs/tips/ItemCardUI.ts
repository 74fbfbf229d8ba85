import { QUALITY_COLOR } from '../../../config/constants'
import { COLOR_CONST } from '../../../config/enums'
import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import { EventUtils } from '../../../core/EventUtils'
import { HtmlUtils } from '../../../core/HtmlUtils'
import { MyUtils } from '../../../core/MyUtils'
import { itemManager as names } from '../../../core/needs'
import { mark } from '../../../engine/page/PageSkin'
import { items } from '../../needs'
import { itemManager } from '../../needs.notices'
import { UIBase } from '../../UIBase'

/** What can be told of any item: picture, name and description, in the colour of its quality. */
export default class ItemCard extends UIBase {
  readonly icon = this.sprite('slot/icon')
  readonly num = this.label('slot/num')
  readonly txtName = this.rich('txtName')
  readonly txtDesc = this.rich('txtDesc')

  override onLoad(): void {
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (!this.node.running || touch.isOn(this.node)) return
      // the host bears the id of the view for which this one stands in
      EventUtils.instance.emit(EventType.CLOSE_TIPS, this.node.parent?.name ?? '')
    })
  }

  override updateByDataSource(): void {
    const { id = '', count = 1 } = (this.dataSource ?? {}) as { id?: string | number; count?: number }
    const row = items.getCfgById(id)
    const quality = row?.quality ?? 0
    for (const i of QUALITY_COLOR.keys())
      for (const node of [this.node, this.icon.node.parent]) if (node) mark(node, `q${i}`, i === quality)
    void this.icon.load(itemManager.getItemIcon(id), `itemicon/${row?.iconId ?? 'defaultitem'}`)
    this.num.text = count > 1 ? MyUtils.formatNum2(count) : ''
    this.txtName.text = names.getItemRichName(String(id))
    this.txtDesc.text = HtmlUtils.setColorAndText(row?.desc ?? '', COLOR_CONST.DEFAULT_MAIN)
  }
}
