// Immortal artifacts.
import { feature } from '../../core/feature'
import { checkXianQiRed } from './artifacts'

declare module '../../core/events' {
  interface Events {
    /** An artifact was woken or raised. */
    XIANQI_CHANG: [change: { type: string }]
  }
}

export default feature({
  redDots: {
    xianqi: {
      system: 'so_xianqi',
      hint: 'so_xianqi',
      isDue: () => checkXianQiRed(),
      bag: true,
      events: ['XIANQI_CHANG'],
    },
  },
})
