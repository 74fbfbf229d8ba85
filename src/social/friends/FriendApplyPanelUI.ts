import { ShortcutBtnType } from '../../config/enums'
import { EventType } from '../../core/EventType'
import type { Request } from '../people/RequestList'
import { RequestPanel } from '../people/RequestPanel'
import SocialManager from '../people/SocialManager'
import { ACCEPT, contacts, REFUSE } from './contacts'

/** The window with friend requests. */
export default class FriendApplyPanel extends RequestPanel {
  static override readonly className: string = 'FriendApplyPanel'
  protected readonly event = EventType.FRIEND_APPLY_UPDATE
  protected readonly bubble = ShortcutBtnType.Friend

  protected waiting(): Request[] {
    return SocialManager.getApplyArr().map(applicant => ({
      ...applicant,
      answer: isGranted => contacts.answer([applicant], isGranted ? ACCEPT : REFUSE),
    }))
  }
}
