import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ActiveConfigManager } from '../../activities/state/ActiveConfigManager'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST, MsgType } from '../../config/enums'
import { Lang } from '../../config/Lang'
import { DataAPI } from '../../core/DataAPI'
import { TimeDisplay } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { jobAttack } from '../../core/player'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { ComponentBase, UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import { TimerComp } from '../../ui/widgets/TimerComp'
import RoleModelComp from '../../world/figures/RoleModelComp'
import BattleManager from '../battle/BattleManager'
import DailyChest from '../battle/DailyChest'
import { BATTLE_TYPE, PrizeState } from '../battle/kinds'
import TierBox from '../battle/TierBox'

type Member = Message<'KuaFuWenDingMember'>

const { GREEN, RED, DEFAULT_MAIN } = COLOR_CONST
/** The highest rank of the league, which begins with 0. */
const HIGHEST_RANK = 6
/** The error code for "no fights left today". */
const NO_FIGHTS = 870
/** The id in `LangCfg` of the text about the ranks that can join the team. */
const RANGE = 54

/** The page of the window for invitations that opens first, with the players nearby. */
const NEARBY = 0

/** A place in the team. */
class Mate extends ComponentBase {
  static override readonly className: string = 'Mate'

  readonly nodeHasRole = this.child('nodeHasRole')
  readonly txtRoleName = this.label('nodeHasRole/txtRoleName')
  readonly model = this.part('nodeHasRole/RoleModelUI', RoleModelComp)
  readonly txtFightLv = this.label('nodeHasRole/txtFightLv')
  readonly txtFightValue = this.label('nodeHasRole/txtFightValue')
  readonly imgNoRole = this.button('imgNoRole', () => this.invite?.())
  invite?: () => void

  show(member: Member | undefined): void {
    const player = member?.eyePlayer
    this.nodeHasRole.active = player !== undefined
    this.imgNoRole.node.active = player === undefined
    if (!player) return
    this.txtRoleName.text = GameUtils.getRealName2(player.name)
    this.txtFightLv.text = `段位：${BattleManager.getBattle3v3RankName(player.wenDingRank)}`
    this.txtFightValue.text = `战力：${member?.playerAttack ?? 0}`
    this.model.showPlayer(player)
    this.model.showOtherSpecialEquipByEyePlayer(player)
    this.model.play()
  }
}

/** The page with the player's team of three, the chest of the day, and the button that looks for opponents. */
export default class Battle3v3View extends UIBase {
  static override readonly className: string = 'Battle3v3View'

  readonly tier = this.part('tier', TierBox)
  readonly chest = this.part('chest', DailyChest)
  readonly txtRange = this.label('txtRange')
  readonly txtSchedule = this.rich('txtSchedule')
  readonly mates = [0, 1, 2].map(i => this.part(`roles/role${i}`, Mate))
  readonly btnHelp = this.button('btnHelp', () =>
    EventUtils.instance.emit(EventType.OPEN_BATTLE_RULE_VIEW, BATTLE_TYPE.Battle_3V3),
  )
  readonly btnLeave = this.button('btnLeave', () => this.#leave())
  readonly txtLeave = this.label('btnLeave/txt')
  readonly counts = this.child('counts')
  readonly txtCount = this.rich('counts/txtCount')
  readonly btnAdd = this.button('counts/btnAdd', () =>
    PopManager.openHelp(BattleManager.getBattle3v3ConstStr('addBattleCountItem')),
  )
  readonly waits = this.child('waits')
  readonly timer = this.part('waits/txtTime', TimerComp)
  readonly btnMatch = this.button('btnMatch', () => NetAPI.sendMsg(ProtoId.C_945))
  readonly txtMatch = this.label('btnMatch/txt')
  readonly btnCancel = this.button('btnCancel', () => this.#cancel())

  override onLoad(): void {
    super.onLoad()
    this.timer.init({ display: TimeDisplay.Display_3 })
    this.chest.openRequest = ProtoId.C_950
    this.chest.onOpened = () => {
      if (BattleManager.battle3v3) BattleManager.battle3v3.status = PrizeState.TAKEN
      RedPointManager.getInstance().checkRedPointById(RedPointId.Battle3v3View)
    }
    for (const mate of this.mates) mate.invite = () => this.#invite()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.BATTLE_3V3_INFO_CHANGE, () => this.#drawArena())
    events.addEvent(EventType.BATTLE_3V3_MATCH_CHANGE, () => this.#startWaiting())
    events.addEvent(EventType.SYSTEM_OPEN, () => this.draw())
  }

  override draw(): void {
    NetAPI.sendMsg(ProtoId.C_942)
    this.#drawArena()
  }

  #drawArena(): void {
    const info = BattleManager.battle3v3
    this.#showButtons()
    if (!info) return
    const { eyePlayer, score, pkCount, status, teamlist } = info
    const tier = DataManager.getData('Battle3v3LvCfg', eyePlayer?.wenDingRank ?? '')
    const { rank = 0, level = 0 } = tier ?? {}
    const prizes = DataManager.getData('Battle3v3LvRewardCfg', `${rank}_${level}`)
    this.tier.show(tier, score, prizes)
    this.chest.show(status, prizes)
    this.txtSchedule.text = ActiveConfigManager.getGameActivityById('hd_wdtx')?.openTimePanel ?? ''

    // team-mates may be one rank above or below the player
    const minRank = Math.max(0, rank - 1)
    const maxRank = Math.min(HIGHEST_RANK, rank + 1)
    BattleManager.battle3v3MinRank = minRank
    BattleManager.battle3v3MaxRank = maxRank
    const nameOf = BattleManager.getBattle3v3RankName
    // from the first step of the lowest rank to the last step of the highest one. The id of a step is its rank, level
    // and star: levels count down from 5, and stars count up
    this.txtRange.text = DataAPI.getLangArgs(RANGE, nameOf(`${minRank}_5_1`), nameOf(`${maxRank}_1_5`))

    const all = BattleManager.getBattle3v3ConstInt('wenDingMatchCount')
    this.txtCount.text =
      HtmlUtils.setColor(pkCount, pkCount ? GREEN : RED) + HtmlUtils.setColor(`/${all}`, DEFAULT_MAIN)
    // a player without a team stands alone in the first place
    const self = eyePlayer ? { eyePlayer, playerAttack: jobAttack() } : undefined
    const members = teamlist.length > 0 ? teamlist : [self]
    for (const [i, mate] of this.mates.entries()) mate.show(members[i])
  }

  get #isMatching(): boolean {
    return Number(BattleManager.battle3v3?.matchTime ?? 0) > 0
  }
  #showButtons(): void {
    const { matchTime = 0, btnStatus = 0, teamlist = [] } = BattleManager.battle3v3 ?? {}
    const isMatching = this.#isMatching
    this.counts.active = this.btnMatch.node.active = !isMatching
    this.waits.active = this.btnCancel.node.active = isMatching
    if (isMatching) this.timer.countUp(Math.max(0, ServerTimeUtils.getSvrTime() - Number(matchTime)))
    else this.timer.stop()
    // with `btnStatus` the player can return to his fight
    this.txtMatch.text = btnStatus ? '进入' : '开始匹配'
    this.btnLeave.node.active = teamlist.length > 0
    // the first member is the leader
    this.txtLeave.text = teamlist[0]?.eyePlayer?.id === GameAPI.selfId ? '解散队伍' : '退出队伍'
  }

  /** Shows that the server now looks for opponents. */
  #startWaiting(): void {
    const info = BattleManager.battle3v3
    // with `btnStatus` the player returns to his fight at once
    if (!info || info.btnStatus) return
    info.matchTime = ServerTimeUtils.getSvrTime()
    this.#showButtons()
    MsgManager.showMsg('匹配中', MsgType.MOUSE_POS)
  }
  #cancel(): void {
    NetAPI.sendMsgCallBack(ProtoId.C_946, { kind: BATTLE_TYPE.Battle_3V3 }, (_reply, result) => {
      if (result !== 0) return
      // otherwise the next drawing would show the waiting time again
      if (BattleManager.battle3v3) BattleManager.battle3v3.matchTime = 0
      if (this.isValid) this.#showButtons()
    })
  }

  #invite(): void {
    if (!BattleManager.battle3v3?.pkCount) MsgManager.showErrorByCode(NO_FIGHTS)
    else if (this.#isMatching) MsgManager.showErrorText(Lang.battle3v3NoInvite)
    else UIManager.instance?.showPanel(PANEL_ID.TeamInvitation3v3Panel, NEARBY)
  }
  #leave(): void {
    PopManager.openPop(Lang.outteamdesc, () => NetAPI.sendMsg(ProtoId.C_943, { id: GameAPI.selfId }))
  }
}
