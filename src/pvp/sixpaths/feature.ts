// The feast of arms (竞技盛宴): its red dot.
import { ActiveManager } from '../../activities/state/ActiveManager'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'

export default feature({
  redDots: {
    liudaoOpen: {
      system: 'so_liudaolunhui',
      isDue: () => ActiveManager.instance.activeIsOpen('hd020'),
      events: [EventType.SYSTEM_OPEN, EventType.SYSTEM_CLOSE, 'ACTIVE_LISTED'],
    },
  },
})
