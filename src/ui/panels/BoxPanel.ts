import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import UIManager from './UIManager'
import { UIPanel } from './UIPanel'

/**
 * A panel that closes when the player presses outside of it. The button that opened it is excluded, because it closes
 * the panel itself.
 */
export abstract class BoxPanel extends UIPanel {
  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      const opener = UIManager.instance?.getPanelInfo(this.panelId)?.pressed
      if (this.node.running && !touch.isOn(this.node) && !touch.isOn(opener)) this.closeSelf()
    })
  }
}
