import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { FriendType, ShortcutBtnType } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { LinkList } from '../../core/LinkList'
import { NetAPI } from '../../core/net/NetAPI'
import { presence } from '../../core/presence'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { ACCEPT, contacts, type REFUSE } from '../friends/contacts'

export type Member = Message<'TeamBuilder'>
/** An application to the player's team, or an invitation to another one. */
type TeamRequest = Message<'ApplyForTeamResp'>
type Answer = typeof ACCEPT | typeof REFUSE

/** Whether a member leads his team, which the server encodes as 0. */
export const leadsTeam = ({ teamLead }: Pick<Member, 'teamLead'>): boolean => teamLead === 0

const bus = EventUtils.instance
/** Whether the player's settings accept applications and invitations automatically. */
const isAutomatic = (): boolean => Number(UserConfigManager.getConfigVal(UserConst.autoJoinTeam, 1)) === 1

/** The player's team, applications to it, and invitations to other teams. */
export const team = {
  members: new Map<string, Member>(),
  applications: new LinkList<TeamRequest>(),
  invitations: new LinkList<TeamRequest>(),

  /** Stores the current members. The list is empty without a team. */
  take({ list }: Message<'UpdateTeamMemberResp'>): void {
    team.members.clear()
    for (const member of list) team.members.set(member.id, member)
    const isMember = list.length > 0
    // only the leader answers applications
    const self = team.members.get(GameAPI.selfId)
    const isLeader = self !== undefined && leadsTeam(self)
    drop(team.applications, ({ id }) => !isLeader || team.members.has(id))
    if (isMember) drop(team.invitations, () => true)
    bus.emit(EventType.TEAM_UPDATE)
  },

  /**
   * Accepts an application automatically if the player has chosen that. The exceptions are enemies, and strangers while
   * nobody is at the device: they would get a share of an automatic hunt all night.
   */
  takeApplication(request: TeamRequest): void {
    const isOn = (list: FriendType) => contacts.find(list, request.id) !== undefined
    const isWelcome = !isOn(FriendType.MyEnemy) && (isOn(FriendType.MyFriend) || !presence.isAway())
    if (isAutomatic() && isWelcome) team.answerApplication(request, ACCEPT)
    else add(team.applications, request, PANEL_ID.TeamApplyPanel)
  },
  /** Accepts invitations of friends if the player's settings say so: all members of a team get experience. */
  takeInvitation({ chrId: id, name, lv, familyName }: Message<'TeamInviteResp'>): void {
    const request = { id, name, lv, familyName }
    if (isAutomatic() && contacts.find(FriendType.MyFriend, id)) team.answerInvitation(request, ACCEPT)
    else add(team.invitations, request, PANEL_ID.TeamInvitation2Panel)
  },

  answerApplication({ id }: TeamRequest, type: Answer): void {
    NetAPI.sendMsg(ProtoId.C_420, { id, type })
    drop(team.applications, other => other.id === id)
  },
  answerInvitation({ id, name, lv }: TeamRequest, type: Answer): void {
    NetAPI.sendMsg(ProtoId.C_421, { chrId: id, name, lv, type })
    drop(team.invitations, other => other.id === id)
  },

  /** Asks to join the team of a player if only he has one; otherwise invites him. */
  join(
    { id, name, teamId }: { id: string; name: string; teamId?: string | undefined },
    onAnswer?: (isSent: boolean) => void,
  ): void {
    if (teamId && !GameAPI.me.teamId) NetAPI.request(ProtoId.C_411, { id }, onAnswer)
    else NetAPI.request(ProtoId.C_417, { id, name }, onAnswer)
  },

  /** Forgets all requests after a lost connection, since the server sends the open ones again. */
  forgetRequests(): void {
    for (const list of [team.applications, team.invitations]) drop(list, () => true)
  },

  /** Changes a member's data. Windows show it when they are drawn again. */
  change(id: string, values: Partial<Member>): void {
    const member = team.members.get(id)
    if (member) Object.assign(member, values)
  },

  clear(): void {
    team.members.clear()
    team.applications.clear()
    team.invitations.clear()
  },
}

/** The elements as an array. */
export function listOf<T>(links: LinkList<T>): T[] {
  const list: T[] = []
  links.forEachAndDel(value => {
    list.push(value)
    return true // keeps it in `links`
  })
  return list
}

/** Adds a request in place of an older one by the same player, and shows a bubble that opens its window. */
function add(list: LinkList<TeamRequest>, request: TeamRequest, window: PANEL_ID): void {
  list.forEachAndDel(({ id }) => id !== request.id)
  list.push(request)
  const open = () => UIManager.instance?.showPanel(window)
  UIManager.instance?.addTipsByShortcutBtn(ShortcutBtnType.Team, open, { count: list.size() })
  bus.emit(EventType.TEAM_APPLY)
}
/** Removes the requests that are done, and the bubble after the last one. */
function drop(list: LinkList<TeamRequest>, isDone: (request: TeamRequest) => boolean): void {
  const before = list.size()
  list.forEachAndDel(request => !isDone(request))
  if (list.size() === before) return
  if (!team.applications.size() && !team.invitations.size())
    UIManager.instance?.removeTipsShortcutBtn(ShortcutBtnType.Team)
  bus.emit(EventType.TEAM_APPLY)
}
