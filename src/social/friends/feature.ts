// Friends, enemies, ignored players and recent contacts.
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { contacts } from './contacts'

declare module '../../core/events' {
  interface Events {
    /** The lists of friends, enemies, ignored players or recent contacts have changed. */
    FRIEND_UPDATE: []
    /** A contact has come online or gone offline. */
    FRIEND_ONLINE: []
    /** The open friend requests have changed. */
    FRIEND_APPLY_UPDATE: []
  }
}

export default feature({
  messages: {
    [ProtoId.S_432]: contacts.takeRequests,
    [ProtoId.S_433]: contacts.remove,
    [ProtoId.S_434]: contacts.setPresence,
    [ProtoId.S_439]: contacts.take,
  },
  redDots: {
    friend: { isDue: () => contacts.requests.length > 0, events: [EventType.FRIEND_APPLY_UPDATE] },
  },
  ended: contacts.clear,
})
