import { ShortcutBtnType } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { ACCEPT, REFUSE } from '../friends/contacts'
import type { Request } from '../people/RequestList'
import { RequestPanel } from '../people/RequestPanel'
import { listOf, team } from './team'

/** The window with invitations that the player has received. `TeamInvitationPanel` is the one for inviting others. */
export default class TeamInvitation2Panel extends RequestPanel {
  static override readonly className: string = 'TeamInvitation2Panel'
  protected readonly event = EventType.TEAM_APPLY
  protected readonly bubble = ShortcutBtnType.Team

  protected waiting(): Request[] {
    return listOf(team.invitations).map(invitation => ({
      ...invitation,
      answer: isGranted => team.answerInvitation(invitation, isGranted ? ACCEPT : REFUSE),
    }))
  }
}
