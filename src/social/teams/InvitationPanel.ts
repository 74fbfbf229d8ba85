import '../people/people.css'
import { ProtoId } from '../../../protocol/ids'
import { FriendType } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { requestedTab } from '../../ui/panels/TabPanel'
import { UIPanel } from '../../ui/panels/UIPanel'
import { mayOpen } from '../../ui/panels/windows'
import { TabComp } from '../../ui/widgets/TabComp'
import { around } from '../friends/around'
import type { PlayerInfo } from '../menu/PlayerMenuManager'
import SocialManager from '../people/SocialManager'

/** The pages, in the order of their tabs. */
export enum Page {
  NearPlayers = 0,
  Friends = 1,
  Guild = 2,
}

/** A player who can be invited, with the name of his guild. */
export interface Acquaintance {
  player: PlayerInfo
  guild: string
}

/** A window for invitations, with a page each for players nearby, friends and the guild. */
export abstract class InvitationPanel extends UIPanel {
  readonly leftGroup = this.part('leftGroup', TabComp)
  curViewIndex = Page.NearPlayers

  /** Shows the players, without those who are already in the team. */
  protected abstract drawPeople(people: Acquaintance[]): void

  override onLoad(): void {
    super.onLoad()
    this.leftGroup.setToggleActive(Page.Guild, mayOpen(PANEL_ID.FamilyPanel))
    this.leftGroup.onSelectCheckCb = index => {
      if (index !== Page.Guild || GameAPI.hasGuild) return true
      MsgManager.showErrorText('请先加入行会')
      return false
    }
    this.leftGroup.onSelectCb = index => {
      this.curViewIndex = index
      this.draw()
    }
    EventProxy.create(this.node).addEvent(EventType.FRIEND_UPDATE, () => {
      if (this.curViewIndex === Page.Friends) this.#showFriends()
    })
  }
  override refresh(params?: unknown): void {
    const wanted = requestedTab(params)
    this.leftGroup.open(wanted in Page ? wanted : this.curViewIndex)
  }

  override draw(): void {
    // clears the former page until the answer arrives
    this.drawPeople([])
    if (this.curViewIndex === Page.NearPlayers)
      this.drawPeople(around().map(player => ({ player, guild: player.familyname })))
    // requests the friends' current data; `FRIEND_UPDATE` follows
    else if (this.curViewIndex === Page.Friends) NetAPI.sendMsg(ProtoId.C_439)
    else this.#loadGuild()
  }
  #showFriends(): void {
    const friends = SocialManager.friendDataMap[FriendType.MyFriend]
    this.drawPeople(friends.flatMap(player => (player.isOnLine ? { player, guild: player.familyName } : [])))
  }
  #loadGuild(): void {
    this.request(ProtoId.C_428, { page: 1 }, ({ respList }) => {
      if (this.curViewIndex !== Page.Guild) return
      // in this answer `familyId` is the guild's name
      this.drawPeople(
        respList.map(member => ({ player: { ...member, id: member.chrId }, guild: member.familyId })),
      )
    })
  }
}
