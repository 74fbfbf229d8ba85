import './siege.css'
import type { Message } from '../../../protocol/codec'
import { ActiveConfigManager } from '../../activities/state/ActiveConfigManager'
import { TrackPanel } from '../../bosses/track/TrackPanel'
import { TimeDisplay } from '../../core/DateUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { Gates } from '../Gates'
import { marchToMiddle } from '../march'

type SiegeState = Message<'GongShaMapPanelResp'>
/** The numbers of a state that a message may leave out. */
const fields = ['time', 'canUseTime', 'joinTime', 'type', 'map2CloseTime'] as const

/** The siege of the city, whose picture both sieges show. */
const CITY_SIEGE = 'hd006'

const rowOf = ActiveConfigManager.getGameActivityById
const CLOSED = '已关闭'
const NOBODY = '无'

/** The panel in a siege: when the gates close, the guild that holds the inner city, and the player's own time. */
export abstract class SiegeTrack extends TrackPanel {
  readonly timer = this.part('txt_time', TimerComp)
  readonly txt_familyname = this.label('txt_familyname')
  readonly txt_closetime = this.label('txt_closetime')
  readonly timer_closetime = this.part('txt_closetime', TimerComp)
  readonly timer_staytime = this.part('txt_staytime', TimerComp)
  readonly btn_go = this.button('btn_go', () => this.gates.pass(marchToMiddle))
  /** The state, as `SiegeState` describes it. */
  readonly dataObj = { time: 0, canUseTime: 0, joinTime: 0, type: 0, familyName: '', map2CloseTime: 0 }
  protected readonly gates = new Gates(this, `{0}后${rowOf(this.activityId())?.name ?? ''}活动开始！`)

  /** The id of the siege's row in `ActiveCfg`. A method, since the fields above already need it. */
  protected abstract activityId(): string

  override onLoad(): void {
    super.onLoad()
    this.title.text = rowOf(this.activityId())?.name ?? ''
    this.showPicture(CITY_SIEGE)
    this.timer.init({ endText: '00:00:00' })
    this.timer_closetime.init({ endText: CLOSED })
    this.timer_staytime.init({ display: TimeDisplay.Display_8 })
    this.timer_staytime.countUp()
  }

  /** Numbers that a message leaves out keep their value. The name always counts: an empty one means no holder. */
  protected merge(state: SiegeState): void {
    for (const field of fields) if (state[field] > 0) this.dataObj[field] = state[field]
    this.dataObj.familyName = state.familyName
    if (state.joinTime > 0) this.timer_staytime.countUp(state.joinTime)
  }

  protected drawState(): void {
    const { dataObj } = this
    this.gates.openIn(dataObj.canUseTime)
    // the time counts from the message that brought it; a later message without it means that the gates are open
    dataObj.canUseTime = 0
    this.timer.countTo(dataObj.time * 1000)
    const left = dataObj.map2CloseTime * 1000 - ServerTimeUtils.getSvrTime()
    if (left > 0) this.timer_closetime.countTo(dataObj.map2CloseTime * 1000)
    else {
      this.timer_closetime.stop()
      this.txt_closetime.text = CLOSED
    }
    if (dataObj.map2CloseTime) this.gates.closeIn(left)
    this.txt_familyname.text = dataObj.familyName || NOBODY
  }
}
