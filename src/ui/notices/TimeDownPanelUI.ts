import { UIPanel } from '../panels/UIPanel'
import { TimerComp } from '../widgets/TimerComp'

export interface TimeDownParams {
  /** The text. "{0}" is replaced by the remaining time. */
  msg: string
  /** The duration in ms. */
  time: number
  display?: string
  onEnd?: (() => void) | undefined
}

/** A countdown to an event, which closes at its end. */
export default class TimeDownPanel extends UIPanel {
  readonly timer = this.part('txt_time', TimerComp)

  override refresh(params?: TimeDownParams): void {
    if (!params) {
      this.closeSelf()
      return
    }
    const { msg, time, display, onEnd } = params
    const close = () => {
      // closes first, because `onEnd` may open the next countdown
      this.closeSelf()
      onEnd?.()
    }
    this.timer.init({ text: msg, display, onEnd: close })
    this.timer.countDown(time)
  }
}
