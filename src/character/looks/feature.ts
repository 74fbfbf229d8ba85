// Footprints (足迹) and halos (光环) of the player and of others.
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { dotOf } from '../../cultivation/growth/growing'
import { CritterManager } from '../../world/figures/CritterManager'
import { type Aura, footprints, halo } from './auras'
import { footprintTrack, haloTrack } from './tracks'

const bus = EventUtils.instance

/** Shows the look of a tier on the player's figure. Tier 0 has no look. */
function showTier({ shown, ofTier, redraw }: Aura, tier: number): void {
  const effect = ofTier(tier)?.res ?? 0
  if (effect === GameAPI.getPlayerValue(shown)) return
  GameAPI.setPlayerValue(shown, effect)
  redraw()
}

/** Handles the answer to a step. */
const onStep =
  (aura: Aura) =>
  ({ star, look: tier }: Message<'AuraStar'>) => {
    GameAPI.setPlayerValue(aura.level, star)
    GameAPI.setPlayerValue(aura.chosen, tier)
    showTier(aura, tier)
    bus.emit(aura.events.step)
  }
/** Handles the choice of a tier's look. */
const onChoice =
  (aura: Aura) =>
  ({ tier }: Message<'AuraTier'>) => {
    GameAPI.setPlayerValue(aura.chosen, tier)
    showTier(aura, tier)
    bus.emit(aura.events.look)
  }
/** Shows the look of a tier on another figure. An unknown tier removes it. */
const onOther =
  (aura: Aura) =>
  ({ id, look: tier }: Message<'SeenAura'>) => {
    const figure = CritterManager.instance.getCritterBase(id)
    const effect = aura.ofTier(tier)?.res ?? 0
    if (figure && figure.getAttValue(aura.shown) !== effect) figure.setAttValue(aura.shown, effect)
  }

export default feature({
  messages: {
    [ProtoId.S_334]: onStep(footprints),
    [ProtoId.S_335]: onChoice(footprints),
    [ProtoId.S_336]: onOther(footprints),
    [ProtoId.S_350]: onStep(halo),
    [ProtoId.S_351]: onChoice(halo),
    [ProtoId.S_352]: onOther(halo),
  },
  redDots: { zuji: dotOf(footprintTrack), guangHuanUp: dotOf(haloTrack) },
})
