import { ACTIVE_IDS } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { PfManger } from '../../platform/channel/PfManger'
import { BOUGHT } from '../checks/plans'
import type { ActivityRow } from '../pages/ActivityPage'
import { ActiveManager } from '../state/ActiveManager'
import type { HallParams } from '../window/ActivityHall'
import { PlanHall } from './PlanHall'
import { investments } from './planKinds'

/** The plan on the first tab. In some editions the other plans appear only after its purchase. */
const FIRST_PLAN = 'kf_hstouzi'

/** The window of the ordinary investment plans. */
export default class TouZiPanel extends PlanHall {
  protected readonly home = ACTIVE_IDS.Activity_HHY_tzhd
  protected readonly system = 'so_kftouzi'
  #hasFirstPlan = false

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(
      EventType.RECHARGE_SUCCESS,
      () => this.node.running && this.refresh(this.hdId),
    )
  }

  /** Opens the window, in some editions after the server has said whether the player has the first plan. */
  override refresh(params?: HallParams): void {
    if (!PfManger.isDrovan || this.openPlans().length <= 1) {
      super.refresh(params)
      return
    }
    investments.askState(FIRST_PLAN, (_, state, result) => {
      if (result !== 0 || !state || !this.isValid) return
      this.#hasFirstPlan = state.touziStatus === BOUGHT
      super.refresh(params)
    })
  }

  protected openPlans(): readonly string[] {
    return ActiveManager.instance.hhytouziIsShow ?? []
  }
  protected override tabsOf(hall: string): ActivityRow[] {
    const plans = super.tabsOf(hall)
    return PfManger.isDrovan && !this.#hasFirstPlan ? plans.slice(0, 1) : plans
  }
}
