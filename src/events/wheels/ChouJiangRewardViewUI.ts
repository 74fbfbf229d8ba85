import { TimeDisplay } from '../../core/DateUtils'
import ItemCell from '../../items/cells/ItemCell'
import { FAKE_ITEM } from '../../items/things/ItemConst'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'

const STAYS = 5_000

/** What the lottery has brought: the price, many times. */
export default class ChouJiangRewardView extends UIPanel {
  static override readonly className: string = 'ChouJiangRewardView'

  readonly txtTimes = this.digits('txtTimes')
  readonly item = this.part('item', ItemCell)
  readonly timer = this.part('timer', TimerComp)

  override refresh(won?: { num1: number; num2: number }): void {
    const { num1 = 1, num2 = 0 } = won ?? {}
    this.txtTimes.text = num1
    this.item.init({ id: FAKE_ITEM.GOLD_BIND, count: Math.round(num1 * num2) }, { showBinded: false })
    this.timer.init({
      text: '{0}秒后自动关闭',
      display: TimeDisplay.Display_9,
      onEnd: () => this.closeSelf(),
    })
    this.timer.countDown(STAYS)
  }
}
