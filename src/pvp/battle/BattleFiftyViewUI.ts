import { ProtoId } from '../../../protocol/ids'
import { ActiveConfigManager } from '../../activities/state/ActiveConfigManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import type { SysOpenRow } from '../../hud/tables'
import { UIBase } from '../../ui/panels/UIBase'
import BattleManager from './BattleManager'
import { ArenaButton, BATTLE_TYPE } from './kinds'

const { FIFTY, INTO_FIFTY } = BATTLE_TYPE
const { CLOSED, JOIN, SIGNED, ENTER } = ArenaButton
/** The final of the great battle. The ids of all its rounds begin like `GREAT_BATTLE`. */
const FINAL = 'hd_dfzc_js'
const GREAT_BATTLE = 'hd_dfzc'
/** The text of the button in each state, and whether it can be pressed. */
const states: Record<number, readonly [text: string, isOpen: boolean]> = {
  [JOIN]: ['报 名', true],
  [SIGNED]: ['已报名', false],
  [ENTER]: ['进入战场', true],
}
const closed = ['未开放', false] as const

/** The page of the great battle (巅峰之战), with the button for signing up and for entering it. */
export default class BattleFiftyView extends UIBase {
  static override readonly className: string = 'BattleFiftyView'

  readonly txtHow = this.rich('txtHow')
  readonly txtSchedule = this.label('txtSchedule')
  readonly btnHelp = this.button('btnHelp', () =>
    EventUtils.instance.emit(EventType.OPEN_BATTLE_RULE_VIEW, FIFTY),
  )
  readonly btnRank = this.button('btnRank', () => EventUtils.instance.emit(EventType.OPEN_FIFTY_REWARD_VIEW))
  readonly btnGo = this.button('btnGo', () => this.#go())

  override onLoad(): void {
    super.onLoad()
    const { openTime = '' } = ActiveConfigManager.getGameActivityById(FINAL) ?? {}
    this.txtHow.text =
      '先报名，再入海选：击败三名对手即可晋级决赛。<br/>决赛五十人同台，三条命用尽即退场，积分最高者为王。'
    this.txtSchedule.text = `开放时间：${openTime}`
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.BATTLE_INFO_CHANGE, () => this.#drawButton())
    events.addEvent(EventType.SYSTEM_OPEN, row => this.#onSystemChange(row))
    events.addEvent(EventType.SYSTEM_CLOSE, row => this.#onSystemChange(row))
  }

  override draw(): void {
    this.#drawButton()
  }

  get #state(): number {
    return BattleManager.getCurType() === FIFTY ? (BattleManager.battleInfo?.btnStatus ?? CLOSED) : CLOSED
  }
  #drawButton(): void {
    const [text, isOpen] = states[this.#state] ?? closed
    this.btnGo.text = text
    this.btnGo.interactable = isOpen
  }

  /** Draws the button again when a part of the great battle opens or closes. */
  #onSystemChange(row: SysOpenRow): void {
    // a system may be shown by the button of another one, whose row then names the activity
    const system = row.activityId ? row : SysOpenManager.getOpenByDataId(row.parentId ?? '')
    if (system?.activityId?.startsWith(GREAT_BATTLE)) this.#drawButton()
  }

  #go(): void {
    const kind = this.#state === ENTER ? INTO_FIFTY : FIFTY
    NetAPI.sendMsgCallBack(ProtoId.C_144, { kind }, (_reply, result) => {
      const info = BattleManager.battleInfo
      // a player who was already signed up enters the battlefield now
      if (result !== 0 || info?.btnStatus !== JOIN) return
      info.btnStatus = SIGNED
      if (this.isValid) this.#drawButton()
    })
  }
}
