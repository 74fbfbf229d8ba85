import { ProtoId } from '../../../protocol/ids'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { AuctionManager } from './AuctionManager'
import { LotList } from './LotList'

/** What the player has bid for. */
export default class AuctionMyListView extends LotList {
  readonly imgStatus = this.child('imgStatus')

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(ProtoId.S_839, (result, reply) => {
      if (result !== 0 || !reply) return
      this.imgStatus.active = !reply.list.length
      this.rows.node.active = reply.list.length > 0
      this.take(AuctionManager.lotsIn(reply))
    })
    for (const event of [EventType.AUCTION_CHANGED, ProtoId.S_840] as const)
      events.addEvent(event, () => AuctionManager.sendAuctionMy())
  }
  override draw(): void {
    this.showPurse()
    AuctionManager.sendAuctionMy()
  }
}
