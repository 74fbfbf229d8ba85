import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { Node } from '../../engine/Node'
import { UIPanel } from '../../ui/panels/UIPanel'

/** A box that closes when one presses beside it. The button that opened it closes it, too, by itself. */
export abstract class BoxPanel extends UIPanel {
  protected opener: Node | null = null

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (this.node.running && !touch.isOn(this.node) && !(this.opener && touch.isOn(this.opener)))
        this.closeSelf()
    })
  }
}
