import type { ShortcutBtnType } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import type { Events } from '../../core/events'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import RequestList, { type Request } from './RequestList'

/** A window with those who wait for an answer. */
export abstract class RequestPanel extends UIPanel {
  readonly requests = this.part('requests', RequestList)
  /** What tells that there are others now. */
  protected abstract readonly event: keyof Events
  /** The bubble that leads here. */
  protected abstract readonly bubble: ShortcutBtnType

  /** There is a button that leads here, whether or not anybody waits. */
  protected readonly opensEmpty: boolean = false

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
    // after the last answer there is nothing left to do
    if (!waiting.length && !(this.opensEmpty && wasEmpty)) this.closeSelf()
  }
}
