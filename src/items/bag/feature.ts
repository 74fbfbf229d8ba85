import { ATT } from '../../config/ATT'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { MyLog } from '../../core/MyLog'
import type { Node } from '../../engine/Node'
import { fill } from '../../engine/needs'
import type { Touch } from '../../engine/touch'
import { storageView } from '../../needs/storageView'
import { DragCell } from '../../ui/dragging/DragCell'
import UIManager from '../../ui/panels/UIManager'
import ItemCell from '../cells/ItemCell'
import { getRealItems } from '../things/queries'
import { isEquipment } from '../things/rows'
import { isShowRed } from '../things/rules'
import type { Item } from '../things/stock'
import { menuFor, movesByTap } from './itemMenus'

/** The right mouse button. */
const RIGHT = 2

/** The item under a node. Cells that can be dragged have the item's cell as a child. */
function itemAt(node: Node | null): Item | null {
  for (let current = node; current; current = current.parent) {
    const cell =
      current.getComponent(ItemCell) ??
      (current.getComponent(DragCell) && current.find('item')?.getComponent(ItemCell))
    if (cell) return cell.dataSource as Item | null
  }
  return null
}

/** Opens the menu of an item at a right click. Desktop tips follow the pointer, so they can't have buttons. */
async function openItemMenu(touch: Touch): Promise<void> {
  if (ConfigAPI.isMobile || touch.button !== RIGHT) return
  const { x, y, target } = touch
  const item = itemAt(target)
  const parentNode = UIManager.instance?.TopUILayer
  const type = item?.realId ? menuFor(item, { isEquip: isEquipment(item.id) }) : undefined
  if (!item || !target || !parentNode || type === undefined) return
  const { default: menus } = await import('./ItemMenusCompUI')
  await menus.showMenus({ type, pos: { x, y }, itemInfo: item, itemNode: target, parentNode })
}

export default feature({
  fills: [fill(storageView, { toggleQuick: movesByTap })],
  redDots: {
    bag_red: {
      isDue: () => getRealItems().some(({ id }) => isShowRed(id)),
      // the attributes and skills that decide whether an item can be used
      events: [EventType.ITEM_CHANGE, EventType.SKILL_CHANGE],
      attributes: [ATT.net_level, ATT.net_zslevel],
      money: true,
    },
  },
  events: { [EventType.MOUSE_DOWN_GLOBAL]: touch => void openItemMenu(touch).catch(MyLog.error) },
})
