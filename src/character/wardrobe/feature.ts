// Fashions (时装, 幻武): clothes and weapons that only change the player's look.
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import type { RedDot } from '../../hud/redpoints/RedDot'
import { FashionType, ClothesPressManager as wardrobe } from './ClothesPressManager'

declare module '../../core/events' {
  interface Events {
    /** The player has gained a fashion, or the time of one has changed or is over. */
    FASHION_CHANGE: []
    /** A fashion of the player has gained a star. */
    FASHION_STAR_CHANGE: []
  }
}

const bus = EventUtils.instance

/** A red dot that is lit while a fashion of the type can be unlocked or raised. */
function dot(type: FashionType, hint: string): RedDot {
  const listed = () => wardrobe.getFashionDataByType(type)
  const canGain = () => listed().some(wardrobe.canGainFashion)
  const canRaise = () => listed().some(wardrobe.canRaiseFashion)
  return {
    system: 'so_yichu',
    isDue: () => canGain() || canRaise(),
    // the hint about raising a fashion has the same id with a 1 behind it
    hints: { [hint]: canGain, [`${hint}1`]: canRaise },
    events: [EventType.FASHION_CHANGE, EventType.FASHION_STAR_CHANGE],
    bag: true,
  }
}

export default feature({
  messages: {
    // the changed fashion arrives in a message of its own
    [ProtoId.S_753]: () => {},
    [ProtoId.S_755](message) {
      GameAPI.me.fashionChange(message)
      bus.emit(EventType.FASHION_CHANGE)
    },
  },
  redDots: {
    shizhuang: dot(FashionType.CLOTHES, 'so_shizhuang'),
    huanwu: dot(FashionType.WEAPON, 'so_huanwu'),
  },
})
