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
  const look = ofTier(tier)?.res ?? 0
  if (look === GameAPI.getPlayerValue(shown)) return
  GameAPI.setPlayerValue(shown, look)
  redraw()
}

/** Handles the answer to a step. */
const onStep = (aura: Aura) => (message: Message<'AuraStar'>) => {
  GameAPI.setPlayerValue(aura.level, message.star)
  GameAPI.setPlayerValue(aura.chosen, message.look)
  showTier(aura, message.look)
  bus.emit(aura.events.step)
}
/** Handles the choice of a tier's look. */
const onChoice = (aura: Aura) => (message: Message<'AuraTier'>) => {
  GameAPI.setPlayerValue(aura.chosen, message.tier)
  showTier(aura, message.tier)
  bus.emit(aura.events.look)
}
/** Shows the look on another figure. An unknown tier removes it. */
const onOther = (aura: Aura) => (message: Message<'SeenAura'>) => {
  const figure = CritterManager.instance.getCritterBase(message.id)
  const look = aura.ofTier(message.look)?.res ?? 0
  if (figure && figure.getAttValue(aura.shown) !== look) figure.setAttValue(aura.shown, look)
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
