// Footprints and halos, on the player and on others.
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { dotOf } from '../../cultivation/growth/growing'
import { CritterManager } from '../../world/figures/CritterManager'
import { type Aura, halo, prints } from './auras'
import { footprints, halos } from './tracks'

const bus = EventUtils.instance

/** Gives the player the look of the tier; none has no look. */
function wear({ shown, ofTier, redraw }: Aura, tier: number): void {
  const look = ofTier(tier)?.res ?? 0
  if (look === GameAPI.getPlayerValue(shown)) return
  GameAPI.setPlayerValue(shown, look)
  redraw()
}

const grow = (aura: Aura) => (message: Message<'AuraStar'>) => {
  GameAPI.setPlayerValue(aura.level, message.star)
  GameAPI.setPlayerValue(aura.chosen, message.look)
  wear(aura, message.look)
  bus.emit(aura.events.step)
}
const choose = (aura: Aura) => (message: Message<'AuraTier'>) => {
  GameAPI.setPlayerValue(aura.chosen, message.tier)
  wear(aura, message.tier)
  bus.emit(aura.events.look)
}
/** Another figure; without a row it loses its look. */
const seen = (aura: Aura) => (message: Message<'SeenAura'>) => {
  const figure = CritterManager.instance.getCritterBase(message.id)
  const look = aura.ofTier(message.look)?.res ?? 0
  if (figure && figure.getAttValue(aura.shown) !== look) figure.setAttValue(aura.shown, look)
}

export default feature({
  messages: {
    [ProtoId.S_334]: grow(prints),
    [ProtoId.S_335]: choose(prints),
    [ProtoId.S_336]: seen(prints),
    [ProtoId.S_350]: grow(halo),
    [ProtoId.S_351]: choose(halo),
    [ProtoId.S_352]: seen(halo),
  },
  redDots: { zuji: dotOf(footprints), guangHuanUp: dotOf(halos) },
})
