import { ATT } from '../../../config/ATT'
import { COLOR_CONST } from '../../../config/enums'
import { GameAPI } from '../../../core/GameAPI'
import type { SubActiveRow } from '../../tables'
import { RewardPage } from '../RewardPage'
import type { Progress } from '../RewardRow'

const { RED, GREEN } = COLOR_CONST
/** The colour of the progress, except for the player's count. */
const INK = '#daceb8'
/** The id of the activity that counts in cents. Its values are shown in yuan. */
const IN_CENTS = 'kf_tjlc'

/** Rewards for the total of today's recharges. */
export default class MeiriLeichongView extends RewardPage {
  /** There is no countdown to the end of the activity, since the total starts again each midnight. */
  protected override leftTime(): null {
    return null
  }
  /** Hides steps that are still far away: `showCondition` has the minimum in cents. */
  protected override isShown({ showCondition = '0' }: SubActiveRow): boolean {
    return GameAPI.numberOf(ATT.attr_todayrecharge_real_rmb) >= Number(showCondition)
  }
  protected override goalOf({ desc = '' }: SubActiveRow): string {
    return desc
  }
  protected override progressOf(target: number, count: number): Progress {
    const shownUnit = this.data?.id === IN_CENTS ? 100 : 1
    const color = count >= target ? GREEN : RED
    return { count: count / shownUnit, target: target / shownUnit, color, ink: INK }
  }
}
