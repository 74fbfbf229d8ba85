// Reincarnation (转生), inner power (内功), cultivation (修炼) and the spirit treasure (灵宝).
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { growing } from '../growth/growing'
import { forgetRequest, gatherOrRemind } from './gathering'
import { cultivation, innerPower, reincarnation, spiritTreasure } from './tracks'

export default feature({
  parts: [
    growing(reincarnation, { dot: 'zhuansheng' }),
    growing(innerPower, { dot: 'neigong' }),
    growing(cultivation, { dot: 'xiulian', isDue: gatherOrRemind }),
    growing(spiritTreasure, { dot: 'lingbao' }),
  ],
  // an answer that was lost with the connection never arrives, so the request may be sent again
  events: { [EventType.LINE_MENDING]: forgetRequest },
  // the next character may be at the same level
  ended: forgetRequest,
})
