import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { ItemMenusComp2 } from '../bag/ItemMenusComp2'
import { menuSet } from '../bag/itemMenus'
import { ItemIndex } from '../things/ItemConst'
import { getItemInfo } from '../things/queries'
import { getEquipConfigById, isEquipment } from '../things/rows'
import type { Item, ShownItem } from '../things/stock'
import EquipTipsBody2 from './EquipTipsBody'

/** `menuSet` of what is worn: it can be taken off. */
const TAKE_OFF = 2

/** A piece of equipment, beside the one that is worn in its place. */
export default class EquipTips extends UIBase {
  readonly tips1 = this.part('tips1', EquipTipsBody2)
  readonly tips2 = this.part('tips2', EquipTipsBody2)
  readonly btnNode = this.child('btnNode')
  readonly itemMenus = this.part('btnNode/ItemMenusCompUI', ItemMenusComp2)
  // a touch on them doesn't close the tip
  readonly touch_blok_tips1_content = this.tips1.node
  readonly touch_blok_tips2_content = this.tips2.node

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (this.node.running && !touch.isOn(this.node))
        EventUtils.instance.emit(EventType.CLOSE_TIPS, PANEL_ID.EquipTips)
    })
  }

  override updateByDataSource(): void {
    const item = this.dataSource as ShownItem | null
    if (!item) return
    const worn = this.checkIsShowCompareTips(item)
    this.tips1.dataSource = item
    this.tips2.node.active = worn !== null
    if (worn) this.tips2.dataSource = worn
    this.#showMenu(item)
  }

  checkIsShowCompareTips(item: ShownItem & { showComparison?: boolean }): Item | null {
    const row = isEquipment(item.id) ? getEquipConfigById(item.id) : undefined
    if (!row?.otherIndex || item.showComparison === false || row.typeMain === ItemIndex.qiling) return null
    if (row.typeMain === ItemIndex.xiongshou && row.quality === 0) return null
    const worn = getItemInfo(row.putSpace, row.otherIndex)
    return worn && worn.realId !== item.realId ? worn : null
  }

  #showMenu(item: ShownItem): void {
    this.itemMenus.node.active = false
    const isHeld = item.realId && (item.currentIndexX ?? -1) >= 0
    if (!isHeld || UIManager.instance?.isOpened(PANEL_ID.ComposePanel)) return
    const type = menuSet(item as Item, true)
    if (type === undefined || (type === TAKE_OFF && !this.checkIsMyEquip(item as Item))) return
    this.itemMenus.show({ type, itemInfo: item as Item })
  }

  /** The player wears it, and may take it off. */
  checkIsMyEquip({ realId, currentIndexX, currentIndexY }: Item): boolean {
    const worn = getItemInfo(currentIndexY, currentIndexX)
    if (worn?.realId !== realId || currentIndexX === ItemIndex.equipNormal) return false
    return getEquipConfigById(worn.id)?.canTakeOff !== 0
  }
}
