import { ProtoId } from '../../../protocol/ids'
import { SelfControl } from '../../combat/auto/SelfControl'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { UIPanel } from '../../ui/panels/UIPanel'

/** Seconds. */
const CALL = 3

/** The partner is called after a short wait. Closing the window cancels it. */
export default class OpenPartnerProgress extends UIPanel {
  readonly bar = this.progress('bar')
  #passed = 0

  override refresh(): void {
    this.#passed = 0
    this.#set(true)
  }
  /** It only lasts for a moment. */
  override draw(): void {}

  override update(dt: number): void {
    if (!this.#isCalling) return
    this.#passed += dt
    this.bar.value = Math.min(1, this.#passed / CALL)
    if (this.#passed < CALL) return
    this.#set(false)
    NetAPI.sendMsg(ProtoId.C_731)
    this.closeSelf()
  }

  override preClose(): void {
    this.#set(false)
  }

  get #isCalling(): boolean {
    return SelfControl.getInstance().isPartnerActivate
  }
  #set(isCalling: boolean): void {
    if (this.#isCalling === isCalling) return
    SelfControl.getInstance().isPartnerActivate = isCalling
    EventUtils.instance.emit(EventType.PARTNER_ACTIVE_STATUS_CHANGE)
  }
}
