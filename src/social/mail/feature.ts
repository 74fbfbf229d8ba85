// Mails from the game, with items and money attached.
import { ProtoId } from '../../../protocol/ids'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { mails } from './mails'

declare module '../../core/events' {
  interface Events {
    /** The list of mails has changed. */
    MAIL_UPDATEVIEW: []
  }
}

export default feature({
  messages: {
    [ProtoId.S_644]: mails.take,
    [ProtoId.S_646](message) {
      mails.announce(message)
      AudioManager.playSound(SoundName.letter)
    },
  },
  redDots: { mail: { isDue: () => mails.list.some(mails.isWaiting), events: [EventType.MAIL_UPDATEVIEW] } },
  ended: mails.clear,
})
