// Calls that the room `shop` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The activity that sells something, and its row. */
export interface Context {
  id: string
  subid: string
}

export const rechargeManager = need('shop', {
  /** The price in yuan after vouchers; -1 while nobody can tell it, which no channel accepts. */
  getRealeRmb: (_rechargeId: number | string): number => -1,
  /** Begins the payment of a gift or a recharge. `RECHARGE_SUCCESS` tells once it was paid. */
  sendRechargeById: (_id: string | number, _context?: Context): void => {},
})
