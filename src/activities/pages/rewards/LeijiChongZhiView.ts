import { COLOR_CONST } from '../../../config/enums'
import { RewardPage } from '../RewardPage'
import type { Progress } from '../RewardRow'

/** Rewards for the total of the player's recharges. */
export default class LeijiChongZhiView extends RewardPage {
  /** The count is green after the first recharge, and red before it. */
  protected override progressOf(target: number, count: number): Progress {
    return { count, target, color: count === 0 && target > 0 ? COLOR_CONST.RED : COLOR_CONST.GREEN }
  }
}
