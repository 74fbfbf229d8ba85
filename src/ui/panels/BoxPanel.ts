import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import UIManager from './UIManager'
import { UIPanel } from './UIPanel'

/** A box that closes when one presses beside it. The button that opened it closes it, too, by itself. */
export abstract class BoxPanel extends UIPanel {
  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      const opener = UIManager.instance?.getPanelInfo(this.panelId)?.pressed
      if (this.node.running && !touch.isOn(this.node) && !touch.isOn(opener)) this.closeSelf()
    })
  }
}
