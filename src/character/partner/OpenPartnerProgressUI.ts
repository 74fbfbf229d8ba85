import { ProtoId } from '../../../protocol/ids'
import { SelfControl } from '../../combat/auto/SelfControl'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { UIPanel } from '../../ui/panels/UIPanel'

/** How many seconds the player waits. */
const WAIT = 3

/** The progress bar before the first partner appears. Closing the window cancels the call. */
export default class OpenPartnerProgress extends UIPanel {
  readonly bar = this.progress('bar')
  #passed = 0

  override refresh(): void {
    this.#passed = 0
    this.#setCalling(true)
  }
  /** Nothing to draw: `update` moves the bar. */
  override draw(): void {}

  override update(dt: number): void {
    if (!this.#isCalling) return
    this.#passed += dt
    this.bar.value = Math.min(1, this.#passed / WAIT)
    if (this.#passed < WAIT) return
    this.#setCalling(false)
    NetAPI.sendMsg(ProtoId.C_731)
    this.closeSelf()
  }

  override preClose(): void {
    this.#setCalling(false)
  }

  get #isCalling(): boolean {
    return SelfControl.getInstance().isPartnerActivate
  }
  #setCalling(isCalling: boolean): void {
    if (this.#isCalling === isCalling) return
    SelfControl.getInstance().isPartnerActivate = isCalling
    EventUtils.instance.emit(EventType.PARTNER_ACTIVE_STATUS_CHANGE)
  }
}
