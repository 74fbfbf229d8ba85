import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { TimeManager } from '../../core/TimeManager'
import { Row } from '../../engine/page/View'
import BattleManager from '../../pvp/battle/BattleManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import type { PlayerInfo } from '../menu/PlayerMenuManager'
import { type Acquaintance, InvitationPanel } from './InvitationPanel'

const { GREEN, RED } = COLOR_CONST
/** Seconds until the same one may be asked again. */
const PAUSE = 15
const LOWEST = '0_5_1'
/** "对方段位不在可邀请的范围内" */
const TOO_FAR = 1145

/** The players asked a moment ago, and when that is over: at the latest with the window. */
const asked = new Map<string, number>()

/** Only those of about the player's rank fight at his side. */
function isFit({ wenDingRank }: PlayerInfo): boolean {
  const rank = DataManager.getData('Battle3v3LvCfg', wenDingRank || LOWEST)?.rank ?? 0
  return rank >= BattleManager.battle3v3MinRank && rank <= BattleManager.battle3v3MaxRank
}

class CandidateRow extends Row<Acquaintance> {
  readonly txtName = this.label('txtName')
  readonly txtguild = this.label('txtguild')
  readonly txtlv = this.label('txtlv')
  readonly btn1 = this.button('btn1', () => this.#invite())

  show({ who, guild }: Acquaintance): void {
    this.txtName.text = GameUtils.getRealName(who.name)
    this.txtguild.text = guild || '无'
    this.txtlv.text = BattleManager.getBattle3v3RankName(who.wenDingRank || LOWEST)
    this.txtlv.color = isFit(who) ? GREEN : RED
    this.btn1.interactable = !asked.has(who.id)
  }

  #invite(): void {
    const { who } = this.data
    const { id, name } = who
    if (asked.has(id)) return
    const free = () => {
      asked.delete(id)
      if (this.isValid && this.data.who.id === id) this.btn1.interactable = true
    }
    asked.set(id, TimeManager.doOnce(free, PAUSE))
    this.btn1.interactable = false
    if (isFit(who)) NetAPI.sendMsg(ProtoId.C_941, { id, name })
    else MsgManager.showErrorByCode(TOO_FAR)
  }
}

/** Asks people into the player's team of three. */
export default class TeamInvitation3v3Panel extends InvitationPanel {
  static override readonly className: string = 'TeamInvitation3v3Panel'

  readonly people = this.list('list', CandidateRow)

  override onLoad(): void {
    super.onLoad()
    this.own(() => {
      for (const timer of asked.values()) TimeManager.clearTimer(timer)
      asked.clear()
    })
  }
  protected override drawPeople(people: Acquaintance[]): void {
    const team = BattleManager.battle3v3?.teamlist ?? []
    const taken = new Set([GameAPI.selfId, ...team.map(({ eyePlayer }) => eyePlayer?.id)])
    const others = people.filter(({ who }) => !taken.has(who.id))
    this.people.data = others.sort((a, b) => Number(isFit(b.who)) - Number(isFit(a.who)))
  }
}
