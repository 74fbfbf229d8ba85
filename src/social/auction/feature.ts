// The auction house (拍卖行), where players sell to the highest bidder.
import { feature } from '../../core/feature'

declare module '../../core/events' {
  interface Events {
    /** The player has bought, sold or bid, so open lists have to be reloaded. */
    AUCTION_CHANGED: []
  }
}

export default feature({})
