import { ActiveManager } from '../../state/ActiveManager'
import type { OpenSvrActiveRow } from '../../tables'
import { ActivityPage, type ActivityRow } from '../ActivityPage'

/** Longer than this a timer can't wait. */
const LONGEST = 2 ** 31 - 1

/** A feast without rewards of its own: it tells for how long the bosses bring more. */
export default class BossKuangHuanView extends ActivityPage {
  protected override leftTime(data: ActivityRow): number {
    const left = ActiveManager.instance.getMergeLeftTime(data as OpenSvrActiveRow)
    return left > LONGEST ? ActiveManager.instance.getLeftTime(data) : left
  }
  override requestRes(): void {}
  protected drawRows(): void {}
}
