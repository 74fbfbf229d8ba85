import type { SubActiveRow } from '../../tables'
import type { ActivityState } from '../ActivityPage'
import { RewardPage } from '../RewardPage'
import { RewardCell } from '../RewardRow'

/** Rewards for recharging on several days. */
export default class ZanZhuHaoLiView extends RewardPage {
  readonly giftList = this.list('giftList', RewardCell)
  readonly rechargeday = this.label('rechargeday')
  readonly rechargemoney = this.label('rechargemoney')

  override draw(): void {
    super.draw()
    this.giftList.data = this.data?.showreward ?? []
  }
  /** There is no countdown, although the activity ends after some days. */
  protected override leftTime(): null {
    return null
  }
  /** `count` has the cents recharged today, and the number of days with a recharge. */
  protected override onState(state: ActivityState): void {
    super.onState(state)
    const [money = 0, days = 0] = state.count.split(';').map(Number)
    this.rechargeday.text = `${days}天`
    this.rechargemoney.text = `${money / 100}元`
  }
  protected override goalOf({ desc = '' }: SubActiveRow): string {
    return desc
  }
  protected override progressOf(): null {
    return null
  }
}
