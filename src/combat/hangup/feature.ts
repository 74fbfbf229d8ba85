// Offline hunting: the character goes on hunting while the player is away.
import { ATT } from '../../config/ATT'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { isDue } from './hangup'

export default feature({
  redDots: {
    guaji: {
      system: 'so_AIguaji',
      isDue,
      events: [EventType.DAY_UPDATE, EventType.SET_CHANGE],
      attributes: [ATT.guajiTimeLingQu, ATT.guajiTime, ATT.guijiday, ATT.guaJiExperienced],
    },
  },
})
