import type { ShortcutBtnType } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import type { Events } from '../../core/events'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import RequestList, { type Request } from './RequestList'

/** A window with requests by players. */
export abstract class RequestPanel extends UIPanel {
  readonly requests = this.part('requests', RequestList)
  /** The event after a change of the requests. */
  protected abstract readonly event: keyof Events
  /** The bubble that opens the window. */
  protected abstract readonly bubble: ShortcutBtnType

  /** Whether the window can also be opened without any requests. */
  protected readonly opensEmpty: boolean = false

  /** The requests that the player hasn't answered yet. */
  protected abstract waiting(): Request[]

  override onLoad(): void {
    super.onLoad()
    UIManager.instance?.removeTipsShortcutBtn(this.bubble)
    EventProxy.create(this.node).addEvent(this.event, () => this.draw())
  }

  override draw(): void {
    const waiting = this.waiting()
    const { rows } = this.requests
    const wasEmpty = !rows.data.length
    rows.data = waiting
    const mayStayEmpty = this.opensEmpty && wasEmpty
    // closes itself after the last answer
    if (!waiting.length && !mayStayEmpty) this.closeSelf()
  }
}
