import type { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { getEquipConfigById } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import ItemCostComp from '../../ui/costs/ItemCostComp'
import { PiecePage } from './PiecePage'
import { priceOf } from './workshops'

/** The base of pages whose work costs the price of the piece's slot. */
export abstract class CostPage extends PiecePage {
  /** The table with the price for each slot. */
  protected abstract readonly prices: 'GodHoleCostCfg' | 'GodGemCostCfg'
  /** The request for the work of this page. */
  protected abstract readonly ask: ProtoId.C_563 | ProtoId.C_565

  readonly cost = this.part('cost', ItemCostComp)

  protected override showPiece(piece: Item | undefined): void {
    super.showPiece(piece)
    const price = piece && priceOf(this.prices, getEquipConfigById(piece.id)?.putSpace ?? -1)
    this.cost.node.active = price !== undefined
    if (price) this.cost.init(...price, { showAdd: true })
  }
  protected act(): void {
    if (this.position) NetAPI.sendMsgCallBack(this.ask, this.position, this.done)
  }
}
