import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import { socialManager } from '../../needs/socialManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { ComponentBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'
import { PopManager } from '../../ui/questions/PopManager'
import { SysOpenManager } from '../systems/SysOpenManager'

export interface TeamMember {
  id: string
  name: string
  /** A `JOB`. */
  vocation: number
  lv: number
  /** 0: away. */
  isOnLine: number
  /** 0: leads the team. */
  teamLead: number
  curHp: number
  maxHp: number
}

const TEAMS = 'so_zudui'
/** What the menu of another player offers: look, chat, befriend, block, copy the name; for leaders make leader, expel. */
const MENU = [1, 2, 4, 6, 11]
const LEADERS_MENU = [1, 2, 4, 7, 8, 6, 11]
const AWAY = '#aeaeae'

export class TeamRow extends Row<TeamMember> {
  readonly icon = this.sprite('icon')
  readonly offline = this.child('offline')
  readonly lv = this.label('lv')
  readonly name = this.label('name')
  readonly leader = this.sprite('leader')
  readonly hpBar = this.progress('hpBar')

  override onLoad(): void {
    this.click('', () => choose(this.data))
  }

  show({ vocation, isOnLine, lv, name, teamLead, curHp, maxHp }: TeamMember): void {
    const isHere = isOnLine !== 0
    this.icon.frame = `team_job${vocation}`
    this.offline.active = !isHere
    this.lv.text = `lv.${lv}`
    this.name.text = GameUtils.getRealName(name)
    this.name.color = isHere ? '#ffffff' : AWAY
    this.leader.node.active = teamLead === 0
    this.leader.frame = isHere ? 'team_pic3' : 'team_pic4'
    this.hpBar.value = maxHp > 0 ? curHp / maxHp : 0
    this.mark('gray', !isHere)
  }
}

function choose(member: TeamMember): void {
  const { selfData, selfId } = GameAPI
  if (member.id === selfId)
    PopManager.openPop(Lang.outteamdesc, () => NetAPI.sendMsg(ProtoId.C_419, { strValue: selfId }))
  else {
    const btn_tab = selfData?.isTeamLead ? LEADERS_MENU : MENU
    UIManager.instance?.showOrHidePanel(PANEL_ID.PlayerMenuTips, { player_info: member, btn_tab })
  }
}

/** The player's team on the desktop, with everybody's health. */
export default class TeamBox extends ComponentBase {
  static override readonly className: string = 'TeamBox'

  readonly tOpenBtn = this.button('teamOpenBtn', () => this.#open())
  readonly teamView = this.child('teamView')
  readonly members = this.list('teamView/list', TeamRow)
  readonly createTeamBtn = this.button('teamView/createTeamBtn', () => {
    if (!GameAPI.selfData?.teamId) NetAPI.sendMsg(ProtoId.C_412, { strValue: '' })
  })
  readonly nearbyTeamBtn = this.button('teamView/nearbyTeamBtn', () =>
    UIManager.instance?.showPanel(PANEL_ID.TeamPanel, 1),
  )
  readonly myTeamBtn = this.button('teamView/myTeamBtn', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.TeamPanel, 0),
  )
  readonly inviteBtn = this.button('teamView/inviteBtn', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.TeamInvitationPanel),
  )

  #isMember = false

  override onLoad(): void {
    super.onLoad()
    this.button('teamView/closeBtn', () => this.#show(false))
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.TEAM_UPDATE, () => this.updateTeam())
    events.addEvent(EventType.SYSTEM_OPEN, ({ id }) => id === TEAMS && this.#show(false))
    events.addEvent(EventType.SYSTEM_CLOSE, ({ id }) => id === TEAMS && this.#show(false))
    this.#show(false)
    this.updateTeam()
  }

  #show(isOpen: boolean): void {
    const hasTeams = hasWindow(PANEL_ID.TeamPanel) && SysOpenManager.instance.isOpenById(TEAMS)
    this.teamView.active = hasTeams && isOpen
    this.tOpenBtn.node.active = hasTeams && !isOpen
  }

  #open(): void {
    if (!SysOpenManager.instance.checkIsOpen(PANEL_ID.TeamPanel)) return
    this.#show(true)
    const { teamId } = GameAPI.selfData ?? {}
    if (teamId) NetAPI.sendMsg(ProtoId.C_415, { strValue: teamId })
  }

  /** It opens for whoever joins a team, and closes when one leaves it. */
  updateTeam(): void {
    const isMember = Boolean(GameAPI.selfData?.teamId)
    if (isMember !== this.#isMember) this.#show(isMember)
    this.#isMember = isMember
    this.createTeamBtn.node.active = this.nearbyTeamBtn.node.active = !isMember
    this.myTeamBtn.node.active = this.inviteBtn.node.active = isMember
    const members = [...socialManager.teamList().values()] as TeamMember[]
    members.sort((a, b) => Number(a.teamLead !== 0) - Number(b.teamLead !== 0))
    this.label('teamView/myTeamBtn/Label').text =
      `队伍人数(${members.length}/${DataManager.getGlobalInt('maxTeam')})`
    this.members.data = members
  }
}
