// The war for the flags (夺旗战): its red dot.
import './tables'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'

export default feature({
  redDots: {
    duoqizhan: {
      system: 'so_duoqizhan',
      isDue: () => ActiveManager.instance.activeIsOpen('hd_dqz'),
      events: [EventType.SYSTEM_OPEN, EventType.SYSTEM_CLOSE, 'ACTIVE_LISTED'],
    },
  },
})
