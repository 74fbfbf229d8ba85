import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import type { Node } from '../../engine/Node'
import { mark } from '../../engine/page/PageSkin'
import type { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import { ItemMenusComp2 } from '../bag/ItemMenusComp2'
import type { Menu } from '../bag/itemMenus'
import type { Item } from '../things/stock'

const QUALITIES = 8
/** Gives a tip's frame the colour of the item's quality. */
export function showQuality(frame: Node, itemQuality = 0): void {
  for (let quality = 0; quality < QUALITIES; quality++) mark(frame, `q${quality}`, quality === itemQuality)
}

/** The base of all tips of items. A press anywhere else closes the tip. */
export abstract class ThingTips extends UIBase {
  protected abstract readonly panelId: PANEL_ID

  /** The nodes that can be pressed without closing the tip. */
  protected get areas(): readonly Node[] {
    return [this.node]
  }

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (this.node.running && !this.areas.some(area => area.active && touch.isOn(area)))
        EventUtils.instance.emit(EventType.CLOSE_TIPS, this.panelId)
    })
  }
}

/** The base of tips with a menu of actions. */
export abstract class MenuTips extends ThingTips {
  readonly btnNode = this.child('btnNode')
  readonly itemMenus = this.part('btnNode/ItemMenusCompUI', ItemMenusComp2)

  /** Shows one of the item's menus; none if it is undefined. */
  protected showMenu(item: Item | null, menu: Menu | undefined): void {
    this.itemMenus.node.active = false
    if (item && menu !== undefined) this.itemMenus.show({ type: menu, itemInfo: item })
  }
}
