// Prices in tables that can be in any currency: a kind of payment and an amount.
import { Pay, type Price } from '../../src/activities/offers/pay'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { Share } from '../base/goods/bag'
import { sell } from '../base/goods/price'
import { Refusal } from '../base/Refusal'
import type { Player } from '../world/Player'
import type { Purchase } from './sales'

const purses: Partial<Record<Pay, COST_MONEY_TYPE>> = {
  [Pay.CHARMS]: COST_MONEY_TYPE.GOLD_ALL,
  [Pay.COINS]: COST_MONEY_TYPE.MONEY_ALL,
}

/**
 * Takes a price from the player and gives him the items. Prices in real money are refused: `Feature.sells` handles
 * them.
 */
export function payFor(player: Player, [pay, coins]: Price, things: readonly Share[] = []): void {
  const kind = purses[pay]
  if (!kind || !(coins > 0)) throw new Refusal('e_notget')
  sell(player, { coins, kind }, things)
}

/** Whether a purchase with real money has paid the price. */
export const isPaidBy = ([pay, sold]: Price, { gift, recharge }: Purchase): boolean =>
  pay === Pay.REAL_MONEY && sold === (gift || recharge)
