// Sets with windows of their own, legacy weapons, and the ways to improve the gear of gods and demons (神魔).
import { ProtoId } from '../../../protocol/ids'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { canRaiseAny } from '../../forging/levels/slots'
import { type SlotTrack, tracks } from '../../forging/levels/tracks'
import type { RedDot } from '../../hud/redpoints/RedDot'
import { PfManger } from '../../platform/channel/PfManger'
import { VereDiWashing, vereDiXiLian, type Washed } from './VereDiWashing'

declare module '../../core/events' {
  interface Events {
    /** The result of a wash has arrived and can be saved. */
    WASHED: [result: Washed]
    WASH_SAVED: []
  }
}
const bus = EventUtils.instance

/** A red dot that is lit while a slot of the track can be raised. */
const dotOf = (track: SlotTrack): RedDot => ({
  system: track.system,
  hint: track.system,
  isDue: () => canRaiseAny(track),
  bag: true,
  money: true,
  events: ['SLOT_RAISED'],
})

export default feature({
  redDots: {
    shenmozhuzai: dotOf(tracks.divineDominion),
    shenmofumo: dotOf(tracks.divineEnchanting),
    shenmojinglian: dotOf(tracks.divineRefining),
    shenmofuling: dotOf(tracks.divineSpirits),
    shenmoxilian: {
      system: 'so_shenmoxilian',
      // Drovan editions show only the dot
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
