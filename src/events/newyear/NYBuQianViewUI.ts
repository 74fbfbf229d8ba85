import { priceOf } from '../../activities/offers/pay'
import type { PageParams } from '../../activities/pages/ActivityPage'
import { RewardCell } from '../../activities/pages/RewardRow'
import { ActiveConfigManager } from '../../activities/state/ActiveConfigManager'
import type { SubActiveRow } from '../../activities/tables'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { RechargeManager } from '../../shop/recharge/RechargeManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import './festive.css'

/** The window for a purchase that makes up for a missed day of the trials (试炼补签). */
export default class NYBuQianView extends UIPanel {
  readonly rewards = this.list('rewards', RewardCell)
  readonly btnExit = this.button('btnExit', () => this.closeSelf())
  readonly btnCancel = this.button('btnCancel', () => this.closeSelf())
  readonly btnBuQian = this.button('btnBuQian', () => this.#buy())
  #row: SubActiveRow | null = null

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.RECHARGE_SUCCESS, () => this.closeSelf())
  }
  override refresh(params?: (PageParams & { subId?: string }) | null): void {
    const { data, subId } = params ?? {}
    this.#row = data && subId ? ActiveConfigManager.getOpenSvrSubActive(data.id, subId) : null
    this.rewards.data = this.#row?.awardMagicPars ?? []
  }
  #buy(): void {
    if (!this.#row) return
    const { pid, id } = this.#row
    const [, recharge] = priceOf(this.#row)
    RechargeManager.sendRechargeById(String(recharge), { id: pid, subid: id })
  }
}
