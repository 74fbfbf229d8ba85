// The siege of the city (沙城决战): its red dots, for a siege that runs and for free offices.
import { ProtoId } from '../../../protocol/ids'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { NetAPI } from '../../core/net/NetAPI'
import { city } from './city'

declare module '../../core/events' {
  interface Events {
    /** The server has sent the officers of the city. */
    CITY_CHANGED: []
  }
}

const SYSTEM = 'so_shachengjuezhan2'

function isSiegeRunning(): boolean {
  const [start] = ActiveManager.instance.getGongshaOpenLeftTime()
  // while a siege is held, 0 stands for the start of the next one
  return start === 0
}

export default feature({
  // an event instead of a message, because pages listen to it, too
  events: {
    [ProtoId.S_108](result, message) {
      if (result === 0 && message) city.take(message)
    },
  },
  redDots: {
    gongshaOpen: {
      system: SYSTEM,
      isDue: isSiegeRunning,
      events: [EventType.SYSTEM_OPEN, EventType.SYSTEM_CLOSE, 'ACTIVE_LISTED'],
    },
    gongshaRenMing: { system: SYSTEM, isDue: () => city.hasVacancy, events: ['CITY_CHANGED'] },
  },
  ready: () => NetAPI.sendMsg(ProtoId.C_108),
})
