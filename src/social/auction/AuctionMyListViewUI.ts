import { ProtoId } from '../../../protocol/ids'
import { EventProxy } from '../../core/EventProxy'
import { AuctionManager } from './AuctionManager'
import { LotList } from './LotList'

/** The page with the lots that the player has bid on. */
export default class AuctionMyListView extends LotList {
  /** The text for a player without bids. */
  readonly imgStatus = this.child('imgStatus')

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(ProtoId.S_839, (result, reply) => {
      if (result !== 0 || !reply) return
      this.imgStatus.active = !reply.list.length
      this.rows.node.active = reply.list.length > 0
      this.take(AuctionManager.lotsIn(reply))
    })
  }
  protected override requestLots(): void {
    AuctionManager.sendAuctionMy()
  }
}
