import { TimeDisplay } from '../../core/DateUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TextScaleComp } from '../../ui/widgets/TextScaleComp'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { menuFor } from '../bag/itemMenus'
import ItemCell from '../cells/ItemCell'
import { getItemColor } from '../things/names'
import { getCfgById, getItemName } from '../things/rows'
import type { Item, ShownItem } from '../things/stock'
import { itemText } from './itemText'
import { MenuTips, showQuality } from './ThingTips'

/** The tip of an item that isn't equipment, with the menu of what the player can do with it. */
export default class ItemTips extends MenuTips {
  protected readonly panelId = PANEL_ID.ItemTips

  readonly boxContent = this.child('boxContent')
  readonly cell = this.part('boxContent/cell', ItemCell)
  readonly txtName = this.label('boxContent/txtName')
  readonly txtDesc = this.part('boxContent/txtDesc', TextScaleComp)
  readonly timer = this.part('boxContent/timer', TimerComp)

  override updateByDataSource(): void {
    const item = this.dataSource as ShownItem | null
    if (!item) return
    showQuality(this.boxContent, getCfgById(item.id)?.quality)
    this.cell.init(item, { isAuto: false, showBinded: false, doubleAble: false })
    this.txtName.text = getItemName(item.id)
    this.txtName.color = getItemColor(item.id)
    this.#countDown(Number(item.lastTime) || 0)
    this.txtDesc.string = itemText(item)
    this.showMenu(item as Item, item.realId ? menuFor(item as Item) : undefined)
  }

  #countDown(end: number): void {
    this.timer.clear()
    this.timer.node.active = end > 0
    if (!end) return
    // a space, since an empty text would stand for the default, a time of zero
    this.timer.init({ endText: ' ', display: TimeDisplay.Display_4 })
    this.timer.countDown(end - ServerTimeUtils.getSvrTime())
  }
}
