import { DateUtils, TimeDisplay } from '../../core/DateUtils'
import { MyLog } from '../../core/MyLog'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { StringUtils } from '../../core/StringUtils'
import { TimeManager } from '../../core/TimeManager'
import { Label } from '../../engine/page/Label'
import { RichLabel } from '../../engine/page/RichLabel'
import { widget } from '../../engine/page/View'
import { ComponentBase } from '../panels/UIBase'
import { TextScaleComp } from './TextScaleComp'

/** A label that counts down, or up, in a text with "{0}" for the time. */
export class TimerComp extends ComponentBase {
  static override readonly className: string = 'TimerComp'

  display: string = this.node.settings.display ?? TimeDisplay.Display_2
  /** Seconds between ticks; below 0 it counts down. */
  interval = Number(this.node.settings.interval ?? -1)
  updateCallBack: ((ms: number) => void) | null = null
  endCallBack: (() => void) | null = null
  #text = ''
  #endText = ''
  #timer = 0
  #started = false
  #value = 0

  /** What the time is written into: a plain label, or one that takes colours. */
  get lbTime(): Label | TextScaleComp | RichLabel {
    const { node } = this
    return node.getComponent(Label) ?? node.getComponent(TextScaleComp) ?? widget(node, RichLabel)
  }

  init(
    text?: string | null,
    endText?: string | null,
    display: string = TimeDisplay.Display_2,
    onUpdate?: ((ms: number) => void) | null,
    onEnd?: (() => void) | null,
  ): void {
    this.#text = text || '{0}'
    this.#endText = endText || this.#text
    this.display = display
    this.updateCallBack = onUpdate ?? null
    this.endCallBack = onEnd ?? null
  }

  // Pages count by these three, which know how many digits the numbers of a format have.

  countDown(ms: number, pad = this.#isClock): void {
    this.startTimer(ms, -1, pad)
  }
  /** On from what has passed already. */
  countUp(ms = 0): void {
    this.startTimer(ms, 1, this.#isClock)
  }
  /** Down to a moment of the server's clock. */
  countTo(stampMs: number): void {
    this.startTimerTimeStamp(stampMs, -1, this.#isClock)
  }
  get #isClock(): boolean {
    return DateUtils.isClock(this.display)
  }

  /** From now on by the client's clock. A countdown shows its zero for one more second before it ends. */
  startTimer(totalMs: number, intervalSec = this.interval, pad = false): void {
    const start = ServerTimeUtils.clientTime
    this.#run(start, intervalSec, pad, () => {
      const passed = ServerTimeUtils.clientTime - start
      this.#value = Math.ceil((intervalSec > 0 ? totalMs + passed : totalMs - passed) / 1000) * 1000
      return this.#value
    })
  }

  /** Down to a moment of the server's clock. */
  startTimerTimeStamp(stampMs: number, intervalSec = this.interval, pad = false): void {
    const start = ServerTimeUtils.getSvrTime()
    this.#run(start, intervalSec, pad, () => stampMs - ServerTimeUtils.getSvrTime())
  }

  #run(start: number, intervalSec: number, pad: boolean, valueNow: () => number): void {
    if (!this.#text) {
      if (this.display === TimeDisplay.Display_None) {
        MyLog.error('请先初始化，再调用')
        return
      }
      this.#text = '{0}'
      this.#endText = '{0}'
    }
    this.clear()
    if (Number.isNaN(start)) return
    this.#started = true
    const tick = () => {
      if (this.isValid) this.#show(valueNow(), pad)
      else {
        this.clear()
        MyLog.log('TimeDownComp 计时未停止 ')
      }
    }
    this.#timer = TimeManager.doLoop(tick, Math.abs(intervalSec) || 1)
    tick()
  }

  #show(value: number, pad: boolean): void {
    const { display } = this
    const time =
      display === TimeDisplay.Display_None ? '' : DateUtils.formatLeftTime(Math.max(value, 0), display, pad)
    const running = value > -1
    const text = StringUtils.formatStr(running ? this.#text : this.#endText, time)
    const label = this.lbTime
    if (label instanceof TextScaleComp) label.string = text
    else label.text = text
    if (running) this.updateCallBack?.(value)
    else {
      this.clear()
      this.endCallBack?.()
    }
  }

  clear(): void {
    TimeManager.clearTimer(this.#timer)
    this.#timer = 0
  }
  stop(): void {
    this.clear()
  }
  /** True from the first start on. */
  isTimering(): boolean {
    return this.#started
  }
  getCurTime(): number {
    return this.#value
  }

  override onDestroy(): void {
    this.clear()
  }
}
