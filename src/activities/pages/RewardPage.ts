import { COLOR_CONST } from '../../config/enums'
import { format } from '../../config/Lang'
import { ActiveManager } from '../state/ActiveManager'
import type { SubActiveRow } from '../tables'
import { ActivityPage, type PageParams } from './ActivityPage'
import RewardRow, { type Progress, type Reward } from './RewardRow'

const { RED, GREEN } = COLOR_CONST

/** The conditions (`conditionMagic`) whose progress grows by at most 1 a day. */
const DAILY_CONDITIONS = ['loginDays', 'festivalSigns']

/** The target of a reward: the progress that the player needs. */
export const targetOf = ({ conditionMagicPars }: SubActiveRow): number =>
  Number(conditionMagicPars?.[0]?.[0] ?? 0)

/** A page with a list of rewards, each with its condition and a button. */
export abstract class RewardPage extends ActivityPage {
  readonly getGiftList = this.list('getGiftList', RewardRow)

  override refresh(params?: PageParams | null): void {
    super.refresh(params)
    this.getGiftList.scrollTo(0)
  }

  /** Hides rewards that need more days than the activity has. */
  protected override isShown(row: SubActiveRow): boolean {
    const isDaily = DAILY_CONDITIONS.includes(row.conditionMagic ?? '')
    return super.isShown(row) && !(isDaily && targetOf(row) > ActiveManager.instance.daysOf(row.pid))
  }
  protected drawRows(rows: readonly SubActiveRow[]): void {
    this.getGiftList.data = rows.map(row => this.rewardOf(row))
  }
  /** All that a row of the list shows. */
  protected rewardOf(row: SubActiveRow): Reward {
    return {
      row,
      status: this.statusOf(row),
      goalText: this.goalOf(row),
      // the progress is unknown until the server has answered
      progress: this.count === '' ? null : this.progressOf(targetOf(row), Number(this.count)),
      claim: () => this.claim(row),
    }
  }
  /** The text about the condition of a reward. */
  protected goalOf(row: SubActiveRow): string {
    return format(row.desc ?? '', targetOf(row))
  }
  /** The count and the bar under the condition; null for rewards that show none. */
  protected progressOf(target: number, count: number): Progress | null {
    return { count, target, color: count >= target ? GREEN : RED }
  }
}
