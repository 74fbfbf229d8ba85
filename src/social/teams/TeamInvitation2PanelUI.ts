import { ShortcutBtnType } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { ACCEPT, REFUSE } from '../friends/contacts'
import type { Request } from '../people/RequestList'
import { RequestPanel } from '../people/RequestPanel'
import { listOf, team } from './team'

/** Who invites the player to a team. */
export default class TeamInvitation2Panel extends RequestPanel {
  static override readonly className: string = 'TeamInvitation2Panel'
  protected readonly event = EventType.TEAM_APPLY
  protected readonly bubble = ShortcutBtnType.Team

  protected waiting(): Request[] {
    return listOf(team.invitations).map(one => ({
      ...one,
      answer: isGranted => team.answerInvitation(one, isGranted ? ACCEPT : REFUSE),
    }))
  }
}
