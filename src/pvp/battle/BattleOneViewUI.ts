import { ProtoId } from '../../../protocol/ids'
import { COLOR_CONST, MsgType } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { TimeDisplay } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIBase } from '../../ui/panels/UIBase'
import { TimerComp } from '../../ui/widgets/TimerComp'
import BattleManager from './BattleManager'
import DailyChest from './DailyChest'
import { ArenaButton, BATTLE_TYPE, PrizeState } from './kinds'
import TierBox from './TierBox'

const { GREEN, RED, DEFAULT_MAIN } = COLOR_CONST
const { ONE_V_ONE, TEN_V_TEN, INTO_TEN_V_TEN } = BATTLE_TYPE

/** The ids in `LangCfg` of the hours of duels and of battles. */
const [DUEL_HOURS, BATTLE_HOURS] = [24, 25]

/** The texts about how a duel and a battle of ten against ten go. */
const how = {
  duel: '点击“开始匹配”，数秒内便有段位相近的对手登台。<br/>先击倒对方两次者胜，胜者升星，败者也有荣誉。',
  battle: '点击“开始匹配”，片刻后红蓝两军各十人开战。<br/>每击败一名对手为本方得一分，倒下后片刻重返战场。',
}

/** The page of today's arena, duels or battles: the player's tier, the chest of the day, and the button for a fight. */
export default class BattleOneView extends UIBase {
  static override readonly className: string = 'BattleOneView'

  readonly tier = this.part('tier', TierBox)
  readonly chest = this.part('chest', DailyChest)
  readonly txtHow = this.rich('txtHow')
  readonly txtSchedule = this.rich('txtSchedule')
  // on a day of battles the window shows their rules, although this names the duels
  readonly btnHelp = this.button('btnHelp', () =>
    EventUtils.instance.emit(EventType.OPEN_BATTLE_RULE_VIEW, ONE_V_ONE),
  )
  readonly counts = this.child('counts')
  readonly txtCount = this.rich('counts/txtCount')
  readonly waits = this.child('waits')
  readonly timer = this.part('waits/txtTime', TimerComp)
  readonly btnMatch = this.button('btnMatch', () => this.#match())
  readonly txtMatch = this.label('btnMatch/txt')
  readonly btnCancel = this.button('btnCancel', () => this.#cancel())
  readonly btnClosed = this.button('btnClosed')

  override onLoad(): void {
    super.onLoad()
    this.btnClosed.interactable = false
    this.chest.onOpened = () => {
      if (BattleManager.battleInfo) BattleManager.battleInfo.status = PrizeState.TAKEN
      RedPointManager.getInstance().checkRedPointById(RedPointId.BattleOneView)
    }
    this.timer.init({ display: TimeDisplay.Display_3 })
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.BATTLE_INFO_CHANGE, () => this.#drawArena())
    events.addEvent(EventType.SYSTEM_OPEN, () => this.draw())
    events.addEvent(EventType.SYSTEM_CLOSE, () => this.draw())
  }

  override draw(): void {
    NetAPI.sendMsg(ProtoId.C_140)
    this.#drawArena()
  }

  #drawArena(): void {
    const info = BattleManager.battleInfo
    const isBattle = BattleManager.getTodayCurType() === TEN_V_TEN
    this.mark('battle', isBattle)
    this.txtHow.text = isBattle ? how.battle : how.duel
    this.txtSchedule.text = HtmlUtils.setColor(
      DataAPI.getLang(isBattle ? BATTLE_HOURS : DUEL_HOURS),
      DEFAULT_MAIN,
    )
    if (!info) {
      this.#showButtons()
      return
    }
    const { rank, level, star, score, pkCount, status } = info
    const prizes = BattleManager.getBattleLvRewardCfg(rank, level)
    this.tier.show(BattleManager.getBattleLvCfg(rank, level, star), score, prizes)
    this.chest.show(status, prizes)
    const all = BattleManager.getBattleConstInt('matchCount')
    const left = all - pkCount
    this.txtCount.text =
      HtmlUtils.setColor(left, left ? GREEN : RED) + HtmlUtils.setColor(`/${all}`, DEFAULT_MAIN)
    this.#showButtons()
  }

  #showButtons(): void {
    const kind = BattleManager.getCurType()
    const isOpen = kind === ONE_V_ONE || kind === TEN_V_TEN
    this.btnClosed.node.active = !isOpen
    const waitsSince = Number(BattleManager.battleInfo?.matchTime ?? 0)
    if (isOpen) this.#showWaiting(waitsSince > 0 ? ServerTimeUtils.getSvrTime() - waitsSince : undefined)
    else {
      this.timer.stop()
      for (const node of [this.counts, this.waits, this.btnMatch.node, this.btnCancel.node])
        node.active = false
    }
  }

  /** Shows for how many ms the player has been waiting; `undefined` if he isn't. */
  #showWaiting(ms: number | undefined): void {
    const isWaiting = ms !== undefined
    this.counts.active = this.btnMatch.node.active = !isWaiting
    this.waits.active = this.btnCancel.node.active = isWaiting
    if (isWaiting) this.timer.countUp(ms)
    else this.timer.stop()
    this.txtMatch.text = this.#canReturn ? '进入' : '开始匹配'
  }

  /** Whether the player has left a battle that still goes on. */
  get #canReturn(): boolean {
    const isDuel = BattleManager.getCurType() === ONE_V_ONE
    return !isDuel && BattleManager.battleInfo?.btnStatus === ArenaButton.JOIN
  }
  #match(): void {
    const isReturning = this.#canReturn
    const battle = isReturning ? INTO_TEN_V_TEN : TEN_V_TEN
    const kind = BattleManager.getCurType() === TEN_V_TEN ? battle : ONE_V_ONE
    this.request(ProtoId.C_144, { kind }, () => {
      // he enters at once, so there is nothing to wait for
      if (isReturning) return
      if (BattleManager.battleInfo) BattleManager.battleInfo.matchTime = ServerTimeUtils.getSvrTime()
      this.#showWaiting(0)
      MsgManager.showMsg('匹配中', MsgType.MOUSE_POS)
    })
  }

  #cancel(): void {
    const kind = BattleManager.getCurType() ?? ONE_V_ONE
    NetAPI.sendMsgCallBack(ProtoId.C_148, { kind }, (_reply, result) => {
      if (result !== 0) return
      // otherwise the next drawing would show the waiting time again
      if (BattleManager.battleInfo) BattleManager.battleInfo.matchTime = 0
      if (this.isValid) this.#showWaiting(undefined)
    })
  }
}
