import { ActiveManager } from '../../state/ActiveManager'
import type { OpenSvrActiveRow } from '../../tables'
import { ActivityPage, type ActivityRow } from '../ActivityPage'

/** The longest time in ms that a timer can wait. */
const MAX_TIMER = 2 ** 31 - 1

/**
 * The page of the boss activity after a merge (首领狂欢): it has no rewards, only the time during which bosses drop more.
 */
export default class BossKuangHuanView extends ActivityPage {
  /** The time by the activity's row or, if that is too long for a timer, until the end that the server has sent. */
  protected override leftTime(data: ActivityRow): number {
    const left = ActiveManager.instance.getMergeLeftTime(data as OpenSvrActiveRow)
    return left > MAX_TIMER ? ActiveManager.instance.getLeftTime(data) : left
  }
  /** Requests nothing, since there are no rewards. */
  override requestRes(): void {}
  protected drawRows(): void {}
}
