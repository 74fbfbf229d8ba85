// The auction house, where players sell to the highest bidder.
import { feature } from '../../core/feature'

declare module '../../core/events' {
  interface Events {
    /** The player has bought, sold or bid: lists that are open are old. */
    AUCTION_CHANGED: []
  }
}

export default feature({})
