// Sets with a place of their own, weapons of old, and how the gear of gods and demons is raised.
import { ProtoId } from '../../../protocol/ids'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { canRaiseAny } from '../../forging/levels/slots'
import { type Track, tracks } from '../../forging/levels/tracks'
import type { RedDot } from '../../hud/redpoints/RedDot'
import { PfManger } from '../../platform/channel/PfManger'
import { VereDiWashing, vereDiXiLian, type Washed } from './VereDiWashing'

declare module '../../core/events' {
  interface Events {
    /** A wash has ended; its result waits to be saved. */
    WASHED: [result: Washed]
    WASH_SAVED: []
  }
}
const bus = EventUtils.instance

const raising = (track: Track): RedDot => ({
  system: track.system,
  hint: track.system,
  isDue: () => canRaiseAny(track),
  bag: true,
  money: true,
  events: ['SLOT_RAISED'],
})

export default feature({
  redDots: {
    shenmozhuzai: raising(tracks.divineDominion),
    shenmofumo: raising(tracks.divineEnchanting),
    shenmojinglian: raising(tracks.divineRefining),
    shenmofuling: raising(tracks.divineSpirits),
    shenmoxilian: {
      system: 'so_shenmoxilian',
      hints: { so_shenmoxilian: () => !PfManger.isDrovan },
      isDue: vereDiXiLian,
      bag: true,
      events: ['WASH_SAVED'],
    },
  },
  messages: {
    [ProtoId.S_929](result) {
      VereDiWashing.take(result)
      bus.emit('WASHED', result)
    },
    [ProtoId.S_930](result) {
      VereDiWashing.keep(result)
      bus.emit('WASH_SAVED')
    },
  },
})
