import { ProtoId } from '../../../../protocol/ids'
import { DataManager } from '../../../config/DataManager'
import { JOB } from '../../../config/enums'
import { Lang } from '../../../config/Lang'
import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import { GameAPI } from '../../../core/GameAPI'
import { GameUtils } from '../../../core/GameUtils'
import { MyUtils } from '../../../core/MyUtils'
import { NetAPI } from '../../../core/net/NetAPI'
import { Row } from '../../../engine/page/View'
import { socialManager, type TeamMember } from '../../../needs/socialManager'
import { PANEL_ID } from '../../../ui/panels/PANEL_ID'
import { ComponentBase } from '../../../ui/panels/UIBase'
import UIManager from '../../../ui/panels/UIManager'
import { PopManager } from '../../../ui/questions/PopManager'
import { isRefusedAbroad } from '../../systems/systemButtons'

/** What the menu of another player offers: look, talk, befriend, hand over the lead, send away, ignore, copy the name. */
const MENU = { leader: [1, 2, 4, 7, 8, 6, 11], member: [1, 2, 4, 6, 11] }

/** One of the team, with health; a click leads to what one can do with them. */
export class Member extends Row<TeamMember> {
  readonly icon = this.sprite('icon')
  readonly name = this.label('name')
  readonly lv = this.label('lv')
  readonly leader = this.child('leader')
  readonly hpBar = this.progress('hpBar')
  readonly mpBar = this.progress('mpBar')

  override onLoad(): void {
    this.click('', () => {
      if (this.data.id === GameAPI.selfId) askToLeave()
      else {
        const btn_tab = GameAPI.selfData?.isTeamLead ? MENU.leader : MENU.member
        UIManager.instance?.showOrHidePanel(PANEL_ID.PlayerMenuTips, { player_info: this.data, btn_tab })
      }
    })
  }

  show(member: TeamMember): void {
    this.icon.frame = `main_job${member.vocation}`
    this.name.text = GameUtils.getRealName(member.name)
    this.lv.text = `lv.${member.lv}`
    this.leader.active = member.teamLead === 0
    this.hpBar.value = member.curHp / member.maxHp
    this.mpBar.node.active = member.vocation !== JOB.ZHANSHI
    this.mpBar.value = member.curMp / member.maxMp
    MyUtils.setAllGray(this.node, !member.isOnLine)
  }
}

const askToLeave = (): void =>
  PopManager.openPop(Lang.outteamdesc, () => NetAPI.sendMsg(ProtoId.C_419, { strValue: GameAPI.selfId }))

/** Who fights together with the player, and the ways into a team. */
export default class TeamBox extends ComponentBase {
  static override readonly className: string = 'TeamBox'

  readonly members = this.list('list', Member)
  readonly count = this.label('btn_teamlist/count')

  override onLoad(): void {
    super.onLoad()
    this.#button('btn_createteam', () => {
      if (!GameAPI.selfData?.teamId) NetAPI.sendMsg(ProtoId.C_412, { strValue: '' })
    })
    this.#button('btn_aroundteam', () => open(PANEL_ID.SocialPanel, { tab: 2, tab2: 1 }))
    this.#button('btn_invate', () => open(PANEL_ID.TeamInvitationPanel))
    this.#button('btn_teamlist', () => open(PANEL_ID.SocialPanel, 2))
    EventProxy.create(this.node).addEvent(EventType.TEAM_UPDATE, () => this.updateTeamView())
    this.updateTeamView()
  }
  /** The server tells how the others are when it is asked. */
  override onEnable(): void {
    const team = GameAPI.selfData?.teamId
    if (team) NetAPI.sendMsg(ProtoId.C_415, { strValue: team })
  }

  #button(name: string, act: () => void): void {
    this.button(name, () => {
      if (!isRefusedAbroad()) act()
    })
  }

  updateTeamView(): void {
    const hasTeam = Boolean(GameAPI.selfData?.teamId)
    for (const name of ['btn_createteam', 'btn_aroundteam']) this.child(name).active = !hasTeam
    for (const name of ['btn_invate', 'btn_teamlist']) this.child(name).active = hasTeam
    const team = [...socialManager.teamList().values()]
    this.count.text = `队伍人数(${team.length}/${DataManager.getGlobalInt('maxTeam')})`
    this.members.data = leaderFirst(team)
  }
}

export const leaderFirst = (team: TeamMember[]): TeamMember[] =>
  team.sort((a, b) => Number(a.teamLead !== 0) - Number(b.teamLead !== 0))

const open = (panel: PANEL_ID, params?: unknown): void => UIManager.instance?.showOrHidePanel(panel, params)
