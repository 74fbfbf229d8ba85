// Immortal artifacts.
import { feature } from '../../core/feature'
import { dotOf } from '../../cultivation/growth/growing'
import { checkXianQiRed } from './artifacts'
import { artifactStars } from './track'

declare module '../../core/events' {
  interface Events {
    /** An artifact was woken or raised. */
    XIANQI_CHANG: [change: { type: string }]
  }
}

export default feature({
  redDots: {
    xianqi: dotOf(artifactStars, { isDue: () => checkXianQiRed(), events: ['XIANQI_CHANG'] }),
  },
})
