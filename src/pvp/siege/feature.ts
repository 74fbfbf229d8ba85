// The sieges: what there is to do about them.
import { ProtoId } from '../../../protocol/ids'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { NetAPI } from '../../core/net/NetAPI'
import { city } from './city'

declare module '../../core/events' {
  interface Events {
    /** The server has told whose the city is. */
    CITY_CHANGED: []
  }
}

const SYSTEM = 'so_shachengjuezhan2'

export default feature({
  // pages hear it, too
  events: {
    [ProtoId.S_108](result, message) {
      if (result === 0 && message) city.take(message)
    },
  },
  redDots: {
    gongshaOpen: {
      system: SYSTEM,
      isDue: () => ActiveManager.instance.getGongshaOpenLeftTime()[0] === 0,
      events: [EventType.SYSTEM_OPEN, EventType.SYSTEM_CLOSE, 'ACTIVE_LISTED'],
    },
    gongshaRenMing: { system: SYSTEM, isDue: () => city.hasVacancy, events: ['CITY_CHANGED'] },
  },
  ready: () => NetAPI.sendMsg(ProtoId.C_108),
})
