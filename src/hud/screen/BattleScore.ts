import { TimeDisplay } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { battleManager } from '../../needs/battleManager'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TimerComp } from '../../ui/widgets/TimerComp'

/** The arenas with a countdown. Only the larger one also shows the score. */
const ONE_V_ONE_MAP = 'm26011'
const TEN_V_TEN_MAP = 'm27011'

/** The score of both sides in an arena, and the time that is left. It is shown on the small map. */
export default class BattleScore extends ComponentBase {
  static override readonly className: string = 'BattleScore'

  readonly scoreNode = this.child('scoreNode')
  readonly battle_score_di = this.child('scoreNode/battle_score_di')
  readonly txt_red_team = this.digits('scoreNode/battle_score_di/txt_red_team')
  readonly txt_blue_team = this.digits('scoreNode/battle_score_di/txt_blue_team')
  readonly timer = this.part('scoreNode/txt_count_down', TimerComp)
  /** The time at which the fight ends, in ms; 0 while it isn't known. */
  #end = 0

  override onLoad(): void {
    super.onLoad()
    this.timer.init({ display: TimeDisplay.Display_13 })
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.MAP_ENTER, () => this.onMapEnter())
    events.addEvent(EventType.BATTLE_RANK_INFO_CHANGE, () => this.#draw())
    this.onMapEnter()
  }

  onMapEnter(): void {
    const map = GameAPI.curMapId
    this.scoreNode.active = map === ONE_V_ONE_MAP || map === TEN_V_TEN_MAP
    this.battle_score_di.active = map === TEN_V_TEN_MAP
    this.timer.stop()
    this.#end = 0
    if (this.scoreNode.active) this.#draw()
  }

  /**
   * Updates score and countdown. The time of the end may arrive after the player, and replaces that of the last fight.
   */
  #draw(): void {
    const fight = battleManager.mapRankData()
    if (!fight) return
    // the picture font draws "r" as 红 (red) and "b" as 蓝 (blue)
    this.txt_red_team.text = `r${fight.redScore}`
    this.txt_blue_team.text = `b${fight.blueScore}`
    if (!this.scoreNode.active || fight.time === this.#end) return
    this.#end = fight.time
    this.timer.countDown(fight.time - ServerTimeUtils.getSvrTime())
  }
}
