// Prices as tables have them: a kind of payment, and how much.
import { Pay, type Price } from '../../src/activities/offers/pay'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { Share } from '../base/goods/bag'
import { sell } from '../base/goods/price'
import { Refusal } from '../base/Refusal'
import type { Player } from '../world/Player'
import type { Purchase } from './sales'

const purses: Partial<Record<Pay, COST_MONEY_TYPE>> = {
  [Pay.CHARMS]: COST_MONEY_TYPE.GOLD_ALL,
  [Pay.INGOTS]: COST_MONEY_TYPE.MONEY_ALL,
}

/** Takes it from the purse, and hands over what it is the price of. What costs real money is sold by `sells` alone. */
export function payFor(player: Player, [pay, coins]: Price, things: readonly Share[] = []): void {
  const kind = purses[pay]
  if (!kind || !(coins > 0)) throw new Refusal('e_notget')
  sell(player, { coins, kind }, things)
}

/** Real money was paid for the gift, or the recharge, that this price names. */
export const isPaidBy = ([pay, sold]: Price, { gift, recharge }: Purchase): boolean =>
  pay === Pay.MONEY && sold === (gift || recharge)
