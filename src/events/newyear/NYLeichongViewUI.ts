import { RewardPage } from '../../activities/pages/RewardPage'
import type { Progress } from '../../activities/pages/RewardRow'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'

/** This one counts cents. */
const IN_CENTS = 'kf_tjlc'

/** What one has recharged in the new year, step by step. */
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
