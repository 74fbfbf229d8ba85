// Fashions and shapes that the player has and wears.
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import type { RedDot } from '../../hud/redpoints/RedDot'
import { ClothesPressManager as press } from './ClothesPressManager'

declare module '../../core/events' {
  interface Events {
    FASHION_CHANGE: []
    FASHION_STAR_CHANGE: []
  }
}

const bus = EventUtils.instance

/** Something can be activated, or raised by a star. */
function dot(type: 0 | 1, hint: string): RedDot {
  const listed = () => press.getFashionDataByType(type)
  const canGain = () => listed().some(press.canGainFashion)
  const canRaise = () => listed().some(press.canRaiseFashion)
  return {
    system: 'so_yichu',
    isDue: () => canGain() || canRaise(),
    hints: { [hint]: canGain, [`${hint}1`]: canRaise },
    events: [EventType.FASHION_CHANGE, EventType.FASHION_STAR_CHANGE],
    bag: true,
  }
}

export default feature({
  messages: {
    // what has changed comes by itself
    [ProtoId.S_753]: () => {},
    [ProtoId.S_755](message) {
      GameAPI.me.fashionChange(message)
      bus.emit(EventType.FASHION_CHANGE)
    },
  },
  redDots: { shizhuang: dot(0, 'so_shizhuang'), huanwu: dot(1, 'so_huanwu') },
})
