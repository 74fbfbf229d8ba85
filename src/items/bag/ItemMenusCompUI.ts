import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { MyLog } from '../../core/MyLog'
import type { Node } from '../../engine/Node'
import { prefabs } from '../../engine/page/prefabs'
import UIManager from '../../ui/panels/UIManager'
import type { Point } from '../../world/figures/CritterUtils'
import type { Item } from '../things/stock'
import { ItemMenusComp2 } from './ItemMenusComp2'
import type { Menu } from './itemMenus'

/** A menu to open. */
interface MenuRequest {
  type: Menu
  /** The position on the screen. */
  pos: Point
  itemInfo: Item
  /** The node that shows the item: the menu closes with it. */
  itemNode: Node
  parentNode: Node
}

/** The menu that a right click on an item opens. There is only one. */
export default class ItemMenusComp extends ItemMenusComp2 {
  static _instance: ItemMenusComp | null = null
  protected override readonly hasButtons = true
  /** The node that shows the item. */
  #itemNode: Node | undefined

  override onLoad(): void {
    super.onLoad()
    this.own(this.node.on('escape', () => this.close()))
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.CLOSE_TIPS, () => this.close())
    // only for the window of the item: others close all the time during a fight
    events.addEvent(EventType.CLOSE_UI, () => !this.#itemNode?.running && this.close())
    // the menu would cover the new window
    events.addEvent(EventType.OPEN_UI, panelId => panelId === UIManager.instance?.front && this.close())
    events.addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => !touch.isOn(this.node) && this.close())
  }

  static async showMenus({ type, pos, itemInfo, itemNode, parentNode }: MenuRequest): Promise<void> {
    try {
      await prefabs.load('items/ItemMenusCompUI')
    } catch (error) {
      MyLog.error(error)
      return
    }
    // the window may have been closed meanwhile
    if (!parentNode.isValid || !itemNode.running) return
    if (!ItemMenusComp._instance?.isValid) {
      const node = prefabs.get('items/ItemMenusCompUI')?.make()
      ItemMenusComp._instance = node?.getComponent(ItemMenusComp) ?? null
    }
    const menu = ItemMenusComp._instance
    const half = UIManager.instance?.half
    if (!menu || !half) return
    menu.#itemNode = itemNode
    parentNode.addChild(menu.node)
    menu.show({ type, itemInfo })
    const corner = parentNode.fromScreen(pos.x, pos.y)
    // keeps the whole menu on the screen
    const { width, height } = menu.node.measure()
    menu.node.setPosition(Math.min(corner.x, half.width - width), Math.max(corner.y, height - half.height))
    menu.node.toFront()
  }

  close(): void {
    this.node.active = false
    this.node.detach()
  }
}
