import { RewardPage } from '../../activities/pages/RewardPage'
import type { Reward } from '../../activities/pages/RewardRow'
import type { SubActiveRow } from '../../activities/tables'
import { ATT } from '../../config/ATT'
import { GameAPI } from '../../core/GameAPI'

/** The sign-in of the festival (充值签到): each day with a recharge counts. */
export default class SDSignView extends RewardPage {
  readonly txt_recharge = this.label('txt_recharge')

  override onLoad(): void {
    super.onLoad()
    this.requestOnAttributeChange()
  }
  protected override rewardOf(row: SubActiveRow): Reward {
    return { ...super.rewardOf(row), buttonTexts: ['达标', '未达标'] }
  }
  protected override drawRows(rows: readonly SubActiveRow[]): void {
    super.drawRows(rows)
    const cents = GameAPI.numberOf(ATT.attr_todayrecharge_rmb)
    this.txt_recharge.text = `${cents / 100}元`
  }
}
