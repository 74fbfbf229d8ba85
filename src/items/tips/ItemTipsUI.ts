import { TimeDisplay } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { ItemMenusComp2 } from '../bag/ItemMenusComp2'
import { menuSet } from '../bag/itemMenus'
import ItemCell from '../cells/ItemCell'
import { getItemColor } from '../things/names'
import { getCfgById, getItemName } from '../things/rows'
import type { Item, ShownItem } from '../things/stock'
import { itemText } from './tipsText'

/** Tells of an item that isn't equipment, and what one can do with it. */
export default class ItemTips extends UIBase {
  readonly cell = this.part('cell', ItemCell)
  readonly txtName = this.label('txtName')
  readonly txtDesc = this.rich('txtDesc')
  readonly timer = this.part('timer', TimerComp)
  readonly btnNode = this.child('btnNode')
  readonly itemMenus = this.part('btnNode/ItemMenusCompUI', ItemMenusComp2)

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (this.node.running && !touch.isOn(this.node))
        EventUtils.instance.emit(EventType.CLOSE_TIPS, PANEL_ID.ItemTips)
    })
  }

  override updateByDataSource(): void {
    const item = this.dataSource as ShownItem | null
    if (!item) return
    const row = getCfgById(item.id)
    for (let quality = 0; quality < 8; quality++) this.mark(`q${quality}`, quality === (row?.quality ?? 0))
    this.cell.init(item, { isAuto: false, showBinded: false, doubleAble: false })
    this.txtName.text = getItemName(item.id)
    this.txtName.color = getItemColor(item.id)
    this.#countDown(Number(item.lastTime) || 0)
    this.txtDesc.text = itemText(item)

    const set = item.realId ? menuSet(item as Item, false) : undefined
    this.itemMenus.node.active = false
    if (set !== undefined) this.itemMenus.show({ type: set, itemInfo: item as Item })
  }

  #countDown(end: number): void {
    this.timer.clear()
    this.timer.node.active = end > 0
    if (!end) return
    this.timer.init('{0}', ' ', TimeDisplay.Display_4)
    this.timer.startTimer(end - ServerTimeUtils.getSvrTime())
  }
}
