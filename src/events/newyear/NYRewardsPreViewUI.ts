import type { PageParams } from '../../activities/pages/ActivityPage'
import { Cell } from '../../activities/pages/RewardRow'
import { UIPanel } from '../../ui/panels/UIPanel'
import './festive.css'

/** What the dragon of the new year may bring. */
export default class NYRewardsPreView extends UIPanel {
  readonly rewardsList = this.list('rewardsList', Cell)
  readonly btnOk = this.button('btnOk', () => this.closeSelf())

  override refresh(params?: PageParams | null): void {
    this.rewardsList.data = params?.data?.showreward ?? []
  }
}
