import { UIPanel } from '../panels/UIPanel'
import { TimerComp } from '../widgets/TimerComp'

export interface TimeDownParams {
  /** "{0}" stands for the time left. */
  msg: string
  /** In ms. */
  time: number
  display?: string
  onEnd?: (() => void) | undefined
}

/** Counts down to an event over the map, then closes. */
export default class TimeDownPanel extends UIPanel {
  readonly timer = this.part('txt_time', TimerComp)

  override refresh(params?: TimeDownParams): void {
    if (!params) {
      this.closeSelf()
      return
    }
    const { msg, time, display, onEnd } = params
    const close = () => {
      // first, since what follows may open the next countdown
      this.closeSelf()
      onEnd?.()
    }
    this.timer.init({ text: msg, display, onEnd: close })
    this.timer.countDown(time)
  }
}
