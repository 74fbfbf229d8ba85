// The prices of rewards and offers, which client and server read in the same way.
import type { SubActiveRow } from '../tables'

/** The currencies: real money, charms and coins. */
export enum Pay {
  REAL_MONEY = 0,
  /** 灵符, which the code also calls gold. */
  CHARMS = 1,
  /** 元宝, which the code also calls money. */
  COINS = 2,
}
/** A currency and an amount. For real money the value is the id of a gift or of a recharge. */
export type Price = readonly [kind: Pay, value: number]

/** The `conditionMagic` of rewards for a number of purchases in the same activity. */
export const BONUS = 'buyCountCondition'

/** Whether a row is a sale, and not a reward that the player earns. */
export const isForSale = ({ conditionMagic = '' }: SubActiveRow): boolean =>
  conditionMagic.startsWith('buy') && conditionMagic !== BONUS

/** The price of a row that is for sale. */
export function priceOf({ conditionMagicPars }: SubActiveRow): Price {
  const [kind = Pay.REAL_MONEY, value = 0] = (conditionMagicPars?.[0] ?? []).map(Number)
  return [kind, value]
}
