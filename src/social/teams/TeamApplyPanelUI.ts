import { ShortcutBtnType } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { ACCEPT, REFUSE } from '../friends/contacts'
import type { Request } from '../people/RequestList'
import { RequestPanel } from '../people/RequestPanel'
import { listOf, team } from './team'

/** The window with applications to the player's team. */
export default class TeamApplyPanel extends RequestPanel {
  static override readonly className: string = 'TeamApplyPanel'
  protected readonly event = EventType.TEAM_APPLY
  protected readonly bubble = ShortcutBtnType.Team
  protected override readonly opensEmpty = true

  protected waiting(): Request[] {
    return listOf(team.applications).map(applicant => ({
      ...applicant,
      answer: isGranted => team.answerApplication(applicant, isGranted ? ACCEPT : REFUSE),
    }))
  }
}
