import { ShortcutBtnType } from '../../config/enums'
import { EventType } from '../../core/EventType'
import type { Request } from '../people/RequestList'
import { RequestPanel } from '../people/RequestPanel'
import SocialManager from '../people/SocialManager'
import { ACCEPT, contacts, REFUSE } from './contacts'

/** Who wants to be a friend. */
export default class FriendApplyPanel extends RequestPanel {
  static override readonly className: string = 'FriendApplyPanel'
  protected readonly event = EventType.FRIEND_APPLY_UPDATE
  protected readonly bubble = ShortcutBtnType.Friend

  protected waiting(): Request[] {
    return SocialManager.getApplyArr().map(one => ({
      ...one,
      answer: isGranted => contacts.answer([one], isGranted ? ACCEPT : REFUSE),
    }))
  }
}
