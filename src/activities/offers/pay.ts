// How something is paid. The server reads its prices in the same way.
import type { SubActiveRow } from '../tables'

export enum Pay {
  MONEY = 0,
  CHARMS = 1,
  INGOTS = 2,
}
/** For real money the id of a gift or of a recharge, else how many coins. */
export type Price = readonly [kind: Pay, value: number]

/** Rewards for the number of others that were bought. */
export const BONUS = 'buyCountCondition'

/** It is bought, and not earned. */
export const isForSale = ({ conditionMagic = '' }: SubActiveRow): boolean =>
  conditionMagic.startsWith('buy') && conditionMagic !== BONUS

export function priceOf({ conditionMagicPars }: SubActiveRow): Price {
  const [kind = Pay.MONEY, value = 0] = (conditionMagicPars?.[0] ?? []).map(Number)
  return [kind, value]
}
