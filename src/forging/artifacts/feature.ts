// Immortal artifacts (仙器): their stars and their red dot.
import { ProtoId } from '../../../protocol/ids'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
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
  messages: {
    [ProtoId.S_320]({ branch: type, lv: level }) {
      const artifacts = GameAPI.me.xianQiData
      const owned = artifacts.find(artifact => artifact.type === type)
      if (owned) owned.level = level
      else artifacts.push({ type, level })
      // "sart" is a star: the event spells it this way
      EventUtils.instance.emit('XIANQI_CHANG', { type: owned ? 'sart' : 'level' })
    },
  },
  redDots: {
    xianqi: dotOf(artifactStars, { isDue: () => checkXianQiRed(), events: ['XIANQI_CHANG'] }),
  },
})
