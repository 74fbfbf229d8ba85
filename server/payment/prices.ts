// Prices in tables that can be in any currency: a kind of payment and an amount.
import { Pay, type Price } from '../../src/activities/offers/pay'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { Share } from '../base/goods/bag'
import { sell } from '../base/goods/price'
import { Refusal } from '../base/Refusal'
import type { Player } from '../world/Player'
import type { Purchase } from './sales'

/** The coins with which each kind of payment is paid. */
const purses: Partial<Record<Pay, COST_MONEY_TYPE>> = {
  [Pay.CHARMS]: COST_MONEY_TYPE.GOLD_ALL,
  [Pay.COINS]: COST_MONEY_TYPE.MONEY_ALL,
}

/**
 * Takes a price from the player and gives him the items. Prices in real money are refused: `Feature.sells` handles
 * them.
 */
export function payFor(player: Player, [payment, amount]: Price, things: readonly Share[] = []): void {
  const kind = purses[payment]
  if (!kind || !(amount > 0)) throw new Refusal('e_notget')
  sell(player, { coins: amount, kind }, things)
}

/**
 * Whether a purchase with real money has paid the price. Such a price has no amount: its second value is the id of the
 * gift that has to be bought, or of the recharge if it is no gift.
 */
export const isPaidBy = ([payment, productId]: Price, { gift, recharge }: Purchase): boolean =>
  payment === Pay.REAL_MONEY && productId === (gift || recharge)
