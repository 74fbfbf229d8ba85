import { RewardPage } from '../../activities/pages/RewardPage'
import type { Progress } from '../../activities/pages/RewardRow'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'

/** The id of the activity that counts in cents. Its values are shown in yuan. */
const IN_CENTS = 'kf_tjlc'

/** Rewards for the total of recharges in the new year (新春累充). */
export default class NYLeichongView extends RewardPage {
  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.RECHARGE_SUCCESS, () => this.requestRes())
  }
  protected override progressOf(target: number, count: number): Progress | null {
    const unit = this.data?.id === IN_CENTS ? 100 : 1
    return super.progressOf(target / unit, count / unit)
  }
}
