// What can be bought with real money. A feature that sells something answers for it:
//
//   sells(player, { product }) {
//     if (product.id !== MONTHLY_CARD) return undefined
//     return { isGone: hasCard(player), things: [[ITEM.revivalPearl, 5]], give: () => beginCard(player) }
//   }
import { findRow, table } from '../../content/tables'
import type { Message } from '../../protocol/codec'
import { PHONE_TYPE } from '../../src/shop/recharge/rules'
import type { GiftRow, RechargeRow } from '../../src/shop/recharge/tables'
import type { Share } from '../base/goods/bag'
import { Refusal } from '../base/Refusal'
import type { Player } from '../world/Player'

/** The client's request to buy something, which is also stored in the order. */
export type PurchaseRequest = Message<'PlaceOrder'>

/** A request with the rows of its product and its gift. */
export interface Purchase extends PurchaseRequest {
  readonly product: RechargeRow
  readonly giftRow: GiftRow | undefined
}

/** What a purchase gives. */
export interface Sale {
  /** Refuses players who may not buy it now. It is called before the payment, never after. */
  check?(): void
  /** Set if it is sold out for the player. A payment that still arrives is refunded in charms. */
  isGone?: boolean
  /** Items that go into the bag together, as soon as there is room. */
  things?: readonly Share[]
  /** Further effects of the purchase, like starting a monthly card. It must not fail. */
  give?(): void
}

declare module '../feature' {
  interface Feature {
    /** The feature's answer to a purchase; undefined if it doesn't sell that product. */
    sells?(player: Player, purchase: Purchase): Sale | undefined
  }
}

/** Finds the rows of a request. Refuses a gift with another product: a client could pay little for an expensive one. */
export function purchaseOf(request: PurchaseRequest): Purchase {
  const product = findRow('RechargeCfg', request.recharge)
  const giftRow = request.gift ? findRow('GiftCfg', request.gift) : undefined
  // the product's first row has the gift's price
  const productOfGift =
    giftRow && table('RechargeCfg').find(row => row.phoneType === PHONE_TYPE && row.goodId === giftRow.goodId)
  if (product?.phoneType !== PHONE_TYPE || (request.gift && productOfGift !== product))
    throw new Refusal('e_param')
  return { ...request, product, giftRow }
}

/** What a purchase gives the player now; undefined if no feature sells it. */
export function saleOf(player: Player, purchase: Purchase): Sale | undefined {
  for (const feature of player.game.features.all) {
    const sale = feature.sells?.(player, purchase)
    if (sale) return sale
  }
  return undefined
}
