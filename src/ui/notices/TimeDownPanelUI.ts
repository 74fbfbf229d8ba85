import { TIMEDOWN_MSG_TYPE } from '../../config/enums'
import { UIPanel } from '../panels/UIPanel'
import { TimerComp } from '../widgets/TimerComp'

export interface TimeDownParams {
  /** "{0}" stands for the time left. */
  msg: string
  /** In ms. */
  time: number
  timeDisplay: string
  callBack?: (() => void) | null
  style?: TIMEDOWN_MSG_TYPE
}

/** Counts down to an event over the map, then closes. */
export default class TimeDownPanel extends UIPanel {
  readonly timer = this.part('txt_time', TimerComp)

  override refresh(params?: TimeDownParams): void {
    if (!params) {
      this.closeSelf()
      return
    }
    const { msg, time, timeDisplay, callBack, style } = params
    this.mark('skill', style === TIMEDOWN_MSG_TYPE.LEARN_NEW_SKILL)
    this.timer.init(msg, null, timeDisplay, null, () => {
      // first, since the callback may open the next countdown
      this.closeSelf()
      callBack?.()
    })
    this.timer.countDown(time)
  }
}
