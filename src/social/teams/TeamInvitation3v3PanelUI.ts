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
/** How many seconds later the same player can be invited again. */
const PAUSE = 15
/** The lowest rank of the three-on-three arena, as a key of `Battle3v3LvCfg`. */
const LOWEST = '0_5_1'
/** The error "对方段位不在可邀请的范围内": the other player's rank is too different. */
const TOO_FAR = 1145

/** Recently invited players, each with the timer after which he can be invited again. */
const recentlyInvited = new Map<string, number>()

/** Whether the player's rank allows him to join the team. */
function isFit({ wenDingRank }: PlayerInfo): boolean {
  const rank = DataManager.getData('Battle3v3LvCfg', wenDingRank || LOWEST)?.rank ?? 0
  return rank >= BattleManager.battle3v3MinRank && rank <= BattleManager.battle3v3MaxRank
}

class CandidateRow extends Row<Acquaintance> {
  readonly txtName = this.label('txtName')
  readonly txtguild = this.label('txtguild')
  readonly txtlv = this.label('txtlv')
  readonly btn1 = this.button('btn1', () => this.#invite())

  show({ player, guild }: Acquaintance): void {
    this.txtName.text = GameUtils.getRealName(player.name)
    this.txtguild.text = guild || '无'
    this.txtlv.text = BattleManager.getBattle3v3RankName(player.wenDingRank || LOWEST)
    this.txtlv.color = isFit(player) ? GREEN : RED
    this.btn1.interactable = !recentlyInvited.has(player.id)
  }

  #invite(): void {
    const { player } = this.data
    const { id, name } = player
    if (recentlyInvited.has(id)) return
    const allowAgain = () => {
      recentlyInvited.delete(id)
      if (this.isValid && this.data.player.id === id) this.btn1.interactable = true
    }
    // the pause also applies if nothing is sent below, because the player's rank doesn't fit
    recentlyInvited.set(id, TimeManager.doOnce(allowAgain, PAUSE))
    this.btn1.interactable = false
    if (isFit(player)) NetAPI.sendMsg(ProtoId.C_941, { id, name })
    else MsgManager.showErrorByCode(TOO_FAR)
  }
}

/** The window for inviting players to a team in the three-on-three arena. */
export default class TeamInvitation3v3Panel extends InvitationPanel {
  static override readonly className: string = 'TeamInvitation3v3Panel'

  readonly people = this.list('list', CandidateRow)

  override onLoad(): void {
    super.onLoad()
    this.own(() => {
      for (const timer of recentlyInvited.values()) TimeManager.clearTimer(timer)
      recentlyInvited.clear()
    })
  }
  protected override drawPeople(people: Acquaintance[]): void {
    const team = BattleManager.battle3v3?.teamlist ?? []
    const taken = new Set([GameAPI.selfId, ...team.map(({ eyePlayer }) => eyePlayer?.id)])
    const others = people.filter(({ player }) => !taken.has(player.id))
    this.people.data = others.sort((a, b) => Number(isFit(b.player)) - Number(isFit(a.player)))
  }
}
