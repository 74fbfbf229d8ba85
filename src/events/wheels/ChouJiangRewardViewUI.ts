import { TimeDisplay } from '../../core/DateUtils'
import ItemCell from '../../items/cells/ItemCell'
import { FAKE_ITEM } from '../../items/things/ItemConst'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'

/** The ms after which the window closes. */
const SHOWN_TIME = 5_000

/** The result of the lottery: the stake multiplied by a factor. */
export default class ChouJiangRewardView extends UIPanel {
  static override readonly className: string = 'ChouJiangRewardView'

  readonly txtTimes = this.digits('txtTimes')
  readonly item = this.part('item', ItemCell)
  readonly timer = this.part('timer', TimerComp)

  /** `num1` is the factor, and `num2` the stake in charms. */
  override refresh(result?: { num1: number; num2: number }): void {
    const { num1: factor = 1, num2: stake = 0 } = result ?? {}
    this.txtTimes.text = factor
    this.item.init({ id: FAKE_ITEM.GOLD_BIND, count: Math.round(factor * stake) }, { showBinded: false })
    this.timer.init({
      text: '{0}秒后自动关闭',
      display: TimeDisplay.Display_9,
      onEnd: () => this.closeSelf(),
    })
    this.timer.countDown(SHOWN_TIME)
  }
}
