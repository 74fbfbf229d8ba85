// What real money pays for. A feature that sells something says so itself:
//
//   sells(player, { recharge }) {
//     if (recharge.id !== 2216) return undefined
//     return { isGone: player.role.tiers?.gold === 1, things: [[ITEM.revivalPearl, 5]], give: () => own(player, 'gold') }
//   }
import { row, table } from '../../content/tables'
import type { Message } from '../../protocol/codec'
import type { GiftRow, RechargeRow } from '../../src/shop/recharge/tables'
import type { Share } from '../base/goods/bag'
import { Refusal } from '../base/Refusal'
import type { Player } from '../world/Player'

/** What a client names when it wants to buy something, and an order remembers. */
export type Wish = Message<'PlaceOrder'>

/** The same with its rows, which belong together. */
export interface Purchase extends Wish {
  readonly product: RechargeRow
  readonly bag: GiftRow | undefined
}

/** What a purchase brings. */
export interface Sale {
  /** Refuses who may not have it now. Asked before anybody pays, and never after. */
  check?(): void
  /** Sold out. A payment that still arrives is refunded in lingfu. */
  isGone?: boolean
  /** Goes into the bag, all at once, as soon as there is room. */
  things?: readonly Share[]
  /** What happens with it: a card begins, a purchase is counted. It must not fail. */
  give?(): void
}

declare module '../feature' {
  interface Feature {
    /** What it sells for real money; nothing for what isn't its own. */
    sells?(player: Player, purchase: Purchase): Sale | undefined
  }
}

/** Refuses what doesn't belong together: a client could pay little for much. */
export function purchaseOf(wish: Wish): Purchase {
  const product = row('RechargeCfg', wish.recharge)
  const bag = wish.gift ? row('GiftCfg', wish.gift) : undefined
  // the first row of a product has its price
  const priced = bag && table('RechargeCfg').find(one => one.phoneType === 2 && one.goodId === bag.goodId)
  if (product?.phoneType !== 2 || (wish.gift && priced !== product)) throw new Refusal('e_param')
  return { ...wish, product, bag }
}

export function saleOf(player: Player, purchase: Purchase): Sale | undefined {
  for (const feature of player.game.features.all) {
    const sale = feature.sells?.(player, purchase)
    if (sale) return sale
  }
  return undefined
}
