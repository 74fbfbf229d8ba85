// Calls that the room `shop` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The activity that sells something, and the row of its offer. */
export interface Context {
  id: string
  subid: string
}

/** Payments. */
export const rechargeManager = need('shop', {
  /** The price in yuan after vouchers; -1 if it isn't known, which no channel accepts. */
  getRealeRmb: (_rechargeId: number | string): number => -1,
  /** Starts a payment. `RECHARGE_SUCCESS` reports its success. */
  sendRechargeById: (_id: string | number, _context?: Context): void => {},
})
