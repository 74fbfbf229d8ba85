// The player's team, applications and invitations.
import { ProtoId } from '../../../protocol/ids'
import { UserConst } from '../../config/UserConst'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { team } from './team'

declare module '../../core/events' {
  interface Events {
    /** The members of the team, their positions or their life have changed. */
    TEAM_UPDATE: []
    /** The open applications or invitations have changed. */
    TEAM_APPLY: []
  }
}

export default feature({
  messages: {
    [ProtoId.S_416]: team.take,
    [ProtoId.S_417]: team.takeInvitation,
    [ProtoId.S_427]: team.takeApplication,
  },
  events: { [EventType.LINE_MENDING]: isMending => isMending && team.forgetRequests() },
  redDots: {
    team: {
      isDue: () =>
        UserConfigManager.getConfigVal(UserConst.autoJoinTeam, 1) !== 1 &&
        team.applications.size() + team.invitations.size() > 0,
      events: [EventType.TEAM_APPLY, EventType.SET_CHANGE],
    },
  },
  ended: team.clear,
})
