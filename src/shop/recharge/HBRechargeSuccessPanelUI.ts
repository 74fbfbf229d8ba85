import { TimeDisplay } from '../../core/DateUtils'
import { MyUtils } from '../../core/MyUtils'
import { TimeManager } from '../../core/TimeManager'
import type { Node } from '../../engine/Node'
import { type Tween, tween } from '../../engine/tween'
import { outlined } from '../../ui/costs/costText'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'

/** Seconds until the window closes. */
const CLOSES_AFTER = 3

/** Confirms that a red packet was turned into a recharge. It closes by itself. */
export default class HBRechargeSuccessPanel extends UIPanel {
  readonly txtDesc = this.rich('txtDesc')
  readonly timer = this.part('txtTime', TimerComp)
  #closeTimer = 0
  #growTween: Tween<Node> | undefined

  /** The amount in cents. */
  override refresh(cents?: number): void {
    const yuan = MyUtils.GetPreciseDecimal((Number(cents) || 0) / 100, 1)
    this.txtDesc.text = outlined(`<color=#fff4e4>使用红包进行<color=#64ea1a>${yuan}元</color>充值</color>`)
    const text = this.child('txtDesc')
    this.#growTween?.stop()
    text.scale = 0.75
    this.#growTween = tween(text).to(0.2, { scale: 1 }).start()
    this.timer.init({ text: '({0})', endText: '0', display: TimeDisplay.Display_9 })
    this.timer.countDown(CLOSES_AFTER * 1000)
    TimeManager.clearTimer(this.#closeTimer)
    this.#closeTimer = TimeManager.doOnce(() => this.closeSelf(), CLOSES_AFTER)
  }

  override preClose(): void {
    TimeManager.clearTimer(this.#closeTimer)
    this.#closeTimer = 0
  }
}
