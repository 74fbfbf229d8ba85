// The prices of rewards and offers, which client and server read in the same way.
import type { SubActiveRow } from '../tables'

/** The currencies: real money, charms and coins. */
export enum Pay {
  MONEY = 0,
  CHARMS = 1,
  COINS = 2,
}
/** A currency and an amount. For real money the value is the id of a gift or of a recharge. */
export type Price = readonly [kind: Pay, value: number]

/** The `conditionMagic` of rewards for a number of purchases in the same activity. */
export const BONUS = 'buyCountCondition'

/** Whether a row is a sale, and not a reward that the player earns. */
export const isForSale = ({ conditionMagic = '' }: SubActiveRow): boolean =>
  conditionMagic.startsWith('buy') && conditionMagic !== BONUS

export function priceOf({ conditionMagicPars }: SubActiveRow): Price {
  const [kind = Pay.MONEY, value = 0] = (conditionMagicPars?.[0] ?? []).map(Number)
  return [kind, value]
}
