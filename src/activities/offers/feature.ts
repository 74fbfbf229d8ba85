// Handles the server's messages about offers that last for a short time.
import type { ReplyOf } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { hasGift, mayHaveGifts, showGifts } from './surprises'
import { savePurchasesWaitingForRoom } from './waiting'
import { checkAnQiFuli, showWeapons } from './weapons'

declare module '../../core/events' {
  interface Events {
    /** The list of surprise offers has changed. */
    EVENT_XIANSHIJINGXI: [gifts?: ReplyOf<ProtoId.S_228>]
    /** The current offer of hidden weapons has changed. */
    EVENT_ANQIFULI: []
  }
}

export default feature({
  messages: { [ProtoId.S_316]: savePurchasesWaitingForRoom },
  results: { [ProtoId.S_228]: showGifts, [ProtoId.S_263]: showWeapons },
  offers: { so_xianshifuli: mayHaveGifts },
  redDots: {
    xianshijingxi_red: { isDue: hasGift, events: ['EVENT_XIANSHIJINGXI'], money: true },
  },
  events: { ACTIVE_REFRESH: checkAnQiFuli },
})
