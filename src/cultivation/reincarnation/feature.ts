// Reincarnation, and what grows beside it: inner power, cultivation, the spirit treasure.
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { growing } from '../growth/growing'
import { forgetAsking, gathers } from './gathering'
import { cultivation, innerPower, reincarnation, spiritTreasure } from './tracks'

export default feature({
  parts: [
    growing(reincarnation, { dot: 'zhuansheng' }),
    growing(innerPower, { dot: 'neigong' }),
    growing(cultivation, { dot: 'xiulian', isDue: gathers }),
    growing(spiritTreasure, { dot: 'lingbao' }),
  ],
  // an answer that was lost with the line doesn't come any more
  events: { [EventType.LINE_MENDING]: forgetAsking },
  // the next character may be at the same level
  ended: forgetAsking,
})
