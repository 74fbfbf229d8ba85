// The war for the four lands (领土争夺): its red dot.
import { ActiveManager } from '../../activities/state/ActiveManager'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'

export default feature({
  redDots: {
    lingtuOpen: {
      system: 'so_lingtuzhengduo',
      isDue: () => ActiveManager.instance.activeIsOpen('hd_ltzd'),
      events: [EventType.SYSTEM_OPEN, EventType.SYSTEM_CLOSE, 'ACTIVE_LISTED'],
    },
  },
})
