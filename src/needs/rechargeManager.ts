import { need } from '../engine/needs'

export const rechargeManager = need('shop', {
  /** The price in yuan after vouchers; -1 while nobody can tell it, which no channel accepts. */
  getRealeRmb: (_rechargeId: number | string): number => -1,
  /** Begins the payment of an offer. */
  sendRechargeById: (_id: string): void => {},
})
