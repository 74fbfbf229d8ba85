// Immortal artifacts (仙器): their red dot.
import { feature } from '../../core/feature'
import { dotOf } from '../../cultivation/growth/growing'
import { checkXianQiRed } from './artifacts'
import { artifactStars } from './track'

declare module '../../core/events' {
  interface Events {
    /** An artifact was awakened or raised by a star. */
    XIANQI_CHANG: [change: { type: string }]
  }
}

export default feature({
  redDots: {
    xianqi: dotOf(artifactStars, { isDue: () => checkXianQiRed(), events: ['XIANQI_CHANG'] }),
  },
})
