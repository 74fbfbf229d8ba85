import type { PageParams } from '../../activities/pages/ActivityPage'
import { RewardCell } from '../../activities/pages/RewardRow'
import { UIPanel } from '../../ui/panels/UIPanel'
import './festive.css'

/** The window with the possible presents of the dragon (祥龙赐福). */
export default class NYRewardsPreView extends UIPanel {
  readonly rewardsList = this.list('rewardsList', RewardCell)
  readonly btnOk = this.button('btnOk', () => this.closeSelf())

  override refresh(params?: PageParams | null): void {
    this.rewardsList.data = params?.data?.showreward ?? []
  }
}
