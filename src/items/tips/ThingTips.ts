import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import type { Node } from '../../engine/Node'
import { mark } from '../../engine/page/PageSkin'
import type { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import { ItemMenusComp2 } from '../bag/ItemMenusComp2'
import type { Item } from '../things/stock'

/** The frame has the colour of the thing. */
export function showQuality(frame: Node, shown = 0): void {
  for (let quality = 0; quality < 8; quality++) mark(frame, `q${quality}`, quality === shown)
}

/** The tip of a thing. It ends when one presses anywhere else. */
export abstract class ThingTips extends UIBase {
  protected abstract readonly panelId: PANEL_ID

  /** Where one may press. */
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

/** The tip of a thing that one can do something with. */
export abstract class MenuTips extends ThingTips {
  readonly btnNode = this.child('btnNode')
  readonly itemMenus = this.part('btnNode/ItemMenusCompUI', ItemMenusComp2)

  /** Without a set there is nothing to be done where the thing lies. */
  protected showMenu(item: Item | null, type: number | undefined): void {
    this.itemMenus.node.active = false
    if (item && type !== undefined) this.itemMenus.show({ type, itemInfo: item })
  }
}
