import { TimeDisplay } from '../../core/DateUtils'
import { MyUtils } from '../../core/MyUtils'
import { TimeManager } from '../../core/TimeManager'
import type { Node } from '../../engine/Node'
import { type Tween, tween } from '../../engine/tween'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'

/** In seconds. */
const SHOWN = 3

/** A red packet was turned into a recharge; it goes by itself. */
export default class HBRechargeSuccessPanel extends UIPanel {
  readonly txtDesc = this.rich('txtDesc')
  readonly timer = this.part('txtTime', TimerComp)
  #closing = 0
  #growing: Tween<Node> | undefined

  /** The amount in cents. */
  override refresh(cents?: number): void {
    const yuan = MyUtils.GetPreciseDecimal((Number(cents) || 0) / 100, 1)
    this.txtDesc.text = `<outline color=daver width=2><color=#fff4e4>使用红包进行<color=#64ea1a>${yuan}元</color>充值</color>`
    const text = this.child('txtDesc')
    this.#growing?.stop()
    text.scale = 0.75
    this.#growing = tween(text).to(0.2, { scale: 1 }).start()
    this.timer.init({ text: '({0})', endText: '0', display: TimeDisplay.Display_9 })
    this.timer.countDown(SHOWN * 1000)
    TimeManager.clearTimer(this.#closing)
    this.#closing = TimeManager.doOnce(() => this.closeSelf(), SHOWN)
  }

  override preClose(): void {
    TimeManager.clearTimer(this.#closing)
    this.#closing = 0
  }
}
