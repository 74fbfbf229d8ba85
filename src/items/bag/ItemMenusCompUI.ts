import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { MyLog } from '../../core/MyLog'
import type { Node } from '../../engine/Node'
import { prefabs } from '../../engine/page/prefabs'
import UIManager from '../../ui/panels/UIManager'
import type { Point } from '../../world/figures/CritterUtils'
import type { Item } from '../things/stock'
import { ItemMenusComp2 } from './ItemMenusComp2'

interface Menu {
  /** The number of the set. */
  type: number
  /** On the screen. */
  pos: Point
  itemInfo: Item
  /** Where it lies: the menu goes with its window. */
  thing: Node
  parentNode: Node
}

/** The one menu that opens under the right mouse button, beside the thing. */
export default class ItemMenusComp extends ItemMenusComp2 {
  static _instance: ItemMenusComp | null = null
  protected override readonly isReachable = true
  #thing: Node | undefined

  override onLoad(): void {
    super.onLoad()
    this.own(this.node.on('escape', () => this.close()))
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.CLOSE_TIPS, () => this.close())
    // others close all the time while the player fights on
    events.addEvent(EventType.CLOSE_UI, () => !this.#thing?.running && this.close())
    // it would lie over a window that it doesn't belong to
    events.addEvent(EventType.OPEN_UI, panelId => panelId === UIManager.instance?.front && this.close())
    events.addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => !touch.isOn(this.node) && this.close())
  }

  static async showMenus({ type, pos, itemInfo, thing, parentNode }: Menu): Promise<void> {
    try {
      await prefabs.load('items/ItemMenusCompUI')
    } catch (error) {
      MyLog.error(error)
      return
    }
    // the window may have been closed meanwhile
    if (!parentNode.isValid || !thing.running) return
    if (!ItemMenusComp._instance?.isValid) {
      const node = prefabs.get('items/ItemMenusCompUI')?.make()
      ItemMenusComp._instance = node?.getComponent(ItemMenusComp) ?? null
    }
    const menu = ItemMenusComp._instance
    const half = UIManager.instance?.half
    if (!menu || !half) return
    menu.#thing = thing
    parentNode.addChild(menu.node)
    menu.show({ type, itemInfo })
    const at = parentNode.fromScreen(pos.x, pos.y)
    // all of it is on the screen
    const { width, height } = menu.node.measure()
    menu.node.setPosition(Math.min(at.x, half.width - width), Math.max(at.y, height - half.height))
    menu.node.toFront()
  }

  close(): void {
    this.node.active = false
    this.node.detach()
  }
}
