import { TimeDisplay } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'
import BattleManager from '../battle/BattleManager'
import { ownCamp, scores } from './camps'

/** The panel above a fight of three against three: the kills of both sides, and the time left. */
export default class KuaFu3v3TopTrack extends UIPanel {
  static override readonly className: string = 'KuaFu3v3TopTrack'

  readonly txt_blue = this.digits('txt_blue')
  readonly txt_red = this.digits('txt_red')
  readonly timer = this.part('timer', TimerComp)

  override onLoad(): void {
    super.onLoad()
    this.timer.init({ endText: '00:00', display: TimeDisplay.Display_3 })
    EventProxy.create(this.node).addEvent(EventType.BATTLE_3V3_TRACK_CHANGE, () => this.draw())
  }
  override draw(): void {
    const fight = BattleManager.battle3v3Track
    if (!fight) return
    this.timer.countDown(Math.max(0, fight.time - ServerTimeUtils.getSvrTime()))
    const [own, others] = scores(fight.dataMsg, ownCamp())
    this.txt_blue.text = own
    this.txt_red.text = others
  }
}
