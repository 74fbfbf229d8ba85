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

interface TimerOptions {
  /** The text, with "{0}" for the time. */
  text?: string
  /** The text after the end. By default, `text` with a time of zero. */
  endText?: string | undefined
  /** The format of the time, one of `TimeDisplay`. */
  display?: string | undefined
  /**
   * Whether numbers have leading zeros: "01:02" instead of "1:2". By default only formats like a clock have them, so
   * that their digits don't move.
   */
  withZeros?: boolean
  /** Called each second with the shown time. */
  onTick?: ((ms: number) => void) | undefined
  onEnd?: (() => void) | undefined
}

const wholeSeconds = (ms: number) => Math.ceil(ms / 1000) * 1000

/** A label that counts down or up. The time is inserted into a text with "{0}". */
export class TimerComp extends ComponentBase {
  static override readonly className: string = 'TimerComp'

  #options: TimerOptions = {}
  #timer = 0
  #started = false
  /** The time that was last shown, in ms. */
  #value = 0

  /** The label for the time, with or without colours. */
  get lbTime(): Label | TextScaleComp | RichLabel {
    const { node } = this
    return node.getComponent(Label) ?? node.getComponent(TextScaleComp) ?? widget(node, RichLabel)
  }

  /** Sets the texts and callbacks. This doesn't start the timer. */
  init(options: TimerOptions): void {
    this.#options = options
  }

  /** Counts down from now, by the client's clock. Zero is shown for one second before the end. */
  countDown(ms: number): void {
    const end = ServerTimeUtils.clientTime + ms
    this.#run(() => wholeSeconds(end - ServerTimeUtils.clientTime))
  }
  /** Counts up. `ms` is the time that has already passed. */
  countUp(ms = 0): void {
    const start = ServerTimeUtils.clientTime - ms
    this.#run(() => wholeSeconds(ServerTimeUtils.clientTime - start))
  }
  /** Counts down to a time of the server's clock. */
  countTo(stampMs: number): void {
    this.#run(() => stampMs - ServerTimeUtils.getSvrTime())
  }

  #run(valueNow: () => number): void {
    this.clear()
    this.#started = true
    const tick = () => {
      if (this.isValid) this.#show(valueNow())
      else {
        this.clear()
        MyLog.log('TimeDownComp 计时未停止 ')
      }
    }
    this.#timer = TimeManager.doLoop(tick, 1)
    tick()
  }

  #show(value: number): void {
    this.#value = value
    const { text, endText, display = TimeDisplay.Display_2, onTick, onEnd } = this.#options
    const { withZeros = DateUtils.isClock(display) } = this.#options
    // a countdown also shows its zero, and ends at the next tick, when the time is negative
    const running = value > -1
    const template = (!running && endText) || text || '{0}'
    const time = DateUtils.formatLeftTime(Math.max(value, 0), display, { withZeros })
    const result = StringUtils.formatStr(template, time)
    const label = this.lbTime
    if (label instanceof TextScaleComp) label.string = result
    else label.text = result
    if (running) onTick?.(value)
    else {
      this.clear()
      onEnd?.()
    }
  }

  /** Stops the timer. The last text stays. */
  clear(): void {
    TimeManager.clearTimer(this.#timer)
    this.#timer = 0
  }
  /** Another name for `clear`. */
  stop(): void {
    this.clear()
  }
  /** Whether the timer was ever started. */
  isTimering(): boolean {
    return this.#started
  }
  /** The time that was last shown, in ms. */
  getCurTime(): number {
    return this.#value
  }

  override onDestroy(): void {
    this.clear()
  }
}
