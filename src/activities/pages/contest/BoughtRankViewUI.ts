import { isShowConditionMet } from '../../checks/bought'
import type { SubActiveRow } from '../../tables'
import DengJiJingJiView from './DengJiJingJiView'

/** The ranking by the number of purchases (购买排行), whatever they cost. */
export default class BoughtRankView extends DengJiJingJiView {
  protected override readonly heading = '活动说明'

  /** Some places are shown only from a day of the server on, or to players who have been reborn often enough. */
  protected override isShown(row: SubActiveRow): boolean {
    return isShowConditionMet(row, this.openday)
  }
}
