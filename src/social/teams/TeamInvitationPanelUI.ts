import '../people/people.css'
import { ProtoId } from '../../../protocol/ids'
import { FriendType } from '../../config/enums'
import { Lang } from '../../config/Lang'
import { AudioManager } from '../../core/AudioManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { wantedTab } from '../../ui/panels/TabPanel'
import { UIPanel } from '../../ui/panels/UIPanel'
import { hasWindow } from '../../ui/panels/windows'
import { TabComp } from '../../ui/widgets/TabComp'
import { around } from '../friends/around'
import { openMenu } from '../menu/openMenu'
import { type PlayerInfo, PlayerMenu } from '../menu/PlayerMenuManager'
import SocialManager from '../people/SocialManager'

enum Page {
  NearPlayers = 0,
  Friends = 1,
  Guild = 2,
}

const { Player, Chat, Add, Leader, OutTeam, blacklist } = PlayerMenu
const MENU = [Player, Chat, Add, blacklist]
const LEADER_MENU = [Player, Chat, Add, Leader, OutTeam, blacklist]

/** Somebody who can be invited, or whose team can be joined. */
interface Candidate {
  who: PlayerInfo
  guild: string
  label: string
  /** One request for each, until the list comes anew; none to who has another team. */
  isOpen: boolean
}

class CandidateRow extends Row<Candidate> {
  readonly txtName = this.label('txtName')
  readonly txtguild = this.label('txtguild')
  readonly txtlv = this.label('txtlv')
  readonly lb = this.label('btn1/lb')
  readonly btn1 = this.button('btn1', () => {
    if (!this.data.isOpen) return
    this.data.isOpen = false
    this.btn1.interactable = false
    SocialManager.inviteJoinTeam(this.data.who)
  })

  show({ who, guild, label, isOpen }: Candidate): void {
    this.txtName.text = GameUtils.getRealName(who.name) + (who.teamId ? '(队)' : '')
    this.txtguild.text = guild || '无'
    this.txtlv.text = who.lv ?? ''
    this.lb.text = label
    this.btn1.interactable = isOpen
  }
}

const ownTeam = (): string => GameAPI.selfData?.teamId ?? ''
const isMate = ({ teamId }: PlayerInfo): boolean => Boolean(teamId) && teamId === ownTeam()

/** Invites people into the player's team, or asks to join theirs. */
export default class TeamInvitationPanel extends UIPanel {
  static override readonly className: string = 'TeamInvitationPanel'

  readonly leftGroup = this.part('leftGroup', TabComp)
  readonly people = this.list('list', CandidateRow)
  curViewIndex = Page.NearPlayers

  override onLoad(): void {
    super.onLoad()
    this.leftGroup.setToggleActive(Page.Guild, hasWindow(PANEL_ID.FamilyPanel))
    this.leftGroup.onSelectCheckCb = index => {
      AudioManager.playClick()
      if (index !== Page.Guild || GameAPI.hasGuild) return true
      MsgManager.showErrorText('请先加入行会')
      return false
    }
    this.leftGroup.onSelectCb = index => {
      this.curViewIndex = index
      this.#draw()
    }
    this.people.selectedCallBack = (_row, _index, _before, candidate) => {
      if (!candidate || candidate.who.id === GameAPI.selfId) return
      const leads = GameAPI.selfData?.isTeamLead && isMate(candidate.who)
      openMenu(candidate.who, leads || this.curViewIndex === Page.Friends ? LEADER_MENU : MENU)
    }
    EventProxy.create(this.node).addEvent(EventType.FRIEND_UPDATE, () => {
      if (this.curViewIndex === Page.Friends) this.#showFriends()
    })
  }
  override refresh(params?: unknown): void {
    const wanted = wantedTab(params)
    this.leftGroup.open(wanted in Page ? wanted : this.curViewIndex)
  }

  #draw(): void {
    this.#list([])
    if (this.curViewIndex === Page.NearPlayers)
      this.#list(around().map(who => ({ who, guild: who.familyname })))
    // the list comes as it is now
    else if (this.curViewIndex === Page.Friends) NetAPI.sendMsg(ProtoId.C_439)
    else this.#askGuild()
  }
  #showFriends(): void {
    const friends = SocialManager.friendDataMap[FriendType.MyFriend]
    this.#list(friends.flatMap(who => (who.isOnLine ? { who, guild: who.familyName } : [])))
  }
  #askGuild(): void {
    NetAPI.sendMsgCallBack(ProtoId.C_428, { intValue: 1 }, (reply, result) => {
      if (result < 0 || !this.isValid || this.curViewIndex !== Page.Guild) return
      const members = reply?.respList ?? []
      this.#list(members.map(one => ({ who: { ...one, id: one.chrId }, guild: one.familyId })))
    })
  }

  #list(people: { who: PlayerInfo; guild: string }[]): void {
    const others = people.filter(({ who }) => who.id !== GameAPI.selfId && !isMate(who))
    this.people.selectedId = -1
    this.people.data = others.map(one => ({
      ...one,
      label: this.#labelFor(one.who),
      isOpen: !(ownTeam() && one.who.teamId),
    }))
  }
  #labelFor({ teamId }: PlayerInfo): string {
    const isNear = this.curViewIndex === Page.NearPlayers
    if (!ownTeam() && teamId) return Lang.btn_shenqingteam
    if (isNear || (ownTeam() && !teamId)) return '邀请入队'
    return Lang.btn_team
  }
}
