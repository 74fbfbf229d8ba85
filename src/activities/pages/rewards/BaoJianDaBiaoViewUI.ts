import type { ActivityState } from '../ActivityPage'
import { RewardPage } from '../RewardPage'

/** The highest number of explorations that is shown: the target of the last reward. */
const MAX_COUNT = 1500

/** Rewards for exploring the treasury of the mirrors (宝鉴达标). */
export default class BaoJianDaBiaoView extends RewardPage {
  readonly txtTimes = this.label('txtTimes')

  override onLoad(): void {
    super.onLoad()
    this.requestOnAttributeChange()
  }
  protected override onState(state: ActivityState): void {
    super.onState(state)
    this.txtTimes.text = `当前探索次数：${Math.min(MAX_COUNT, Number(state.count))}`
  }
  protected override progressOf(): null {
    return null
  }
}
