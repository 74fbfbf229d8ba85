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
import { menuSet, movesByTap } from './itemMenus'

const RIGHT = 2

/** Cells that can be dragged have the item's slot inside them. */
function itemAt(node: Node | null): Item | null {
  for (let at = node; at; at = at.parent) {
    const cell =
      at.getComponent(ItemCell) ?? (at.getComponent(DragCell) && at.find('item')?.getComponent(ItemCell))
    if (cell) return cell.dataSource as Item | null
  }
  return null
}

/** The desktop's tips go with the pointer, so that what one can do with a thing stands in a menu of its own. */
async function openMenu(touch: Touch): Promise<void> {
  if (ConfigAPI.isMobile || touch.button !== RIGHT) return
  const { x, y, target: thing } = touch
  const item = itemAt(thing)
  const parentNode = UIManager.instance?.TopUILayer
  const type = item?.realId ? menuSet(item, { isEquip: isEquipment(item.id) }) : undefined
  if (!item || !thing || !parentNode || type === undefined) return
  const { default: menus } = await import('./ItemMenusCompUI')
  await menus.showMenus({ type, pos: { x, y }, itemInfo: item, thing, parentNode })
}

export default feature({
  fills: [fill(storageView, { toggleQuick: movesByTap })],
  redDots: {
    bag_red: {
      isDue: () => getRealItems().some(({ id, realId }) => id && realId && !isEquipment(id) && isShowRed(id)),
      // which things can be used follows from these
      events: [EventType.ITEM_CHANGE, EventType.SKILL_CHANGE],
      attributes: [ATT.net_level, ATT.net_zslevel],
      money: true,
    },
  },
  events: { [EventType.MOUSE_DOWN_GLOBAL]: touch => void openMenu(touch).catch(MyLog.error) },
})
