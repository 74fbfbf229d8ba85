import type { ShortcutBtnType } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import type { Events } from '../../core/events'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import RequestList, { type Request } from './RequestList'

/** A window with those who wait for an answer. It closes after the last one. */
export abstract class RequestPanel extends UIPanel {
  readonly requests = this.part('requests', RequestList)
  /** What tells that there are others now. */
  protected abstract readonly event: keyof Events
  /** The bubble that leads here. */
  protected abstract readonly bubble: ShortcutBtnType

  protected abstract waiting(): Request[]

  override onLoad(): void {
    super.onLoad()
    UIManager.instance?.removeTipsShortcutBtn(this.bubble)
    EventProxy.create(this.node).addEvent(this.event, () => this.#draw())
  }
  override refresh(): void {
    this.#draw()
  }

  #draw(): void {
    const waiting = this.waiting()
    if (waiting.length) this.requests.rows.data = waiting
    else this.closeSelf()
  }
}
