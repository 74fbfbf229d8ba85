// The sums that a character has paid, in cents. Vouchers count as a recharge, but not as real money: they were paid for
// before, or given away.
import { ATT } from '../../src/config/ATT'
import { tell } from '../world/attributes'
import type { Player } from '../world/Player'

interface Totals {
  /** Real money since the character was created. */
  real: number
  /** Real money and vouchers since then. */
  all: number
  /** Real money today. */
  realToday: number
  /** Real money and vouchers today. */
  allToday: number
}
declare module '../base/Role' {
  interface Role {
    paid?: Totals
  }
}

const none: Totals = { real: 0, all: 0, realToday: 0, allToday: 0 }
/** The sums that a character has paid. */
export const totalsOf = ({ role }: Player): Readonly<Totals> => role.paid ?? none

const toAttributes = ({ real, all, realToday, allToday }: Totals) => ({
  [ATT.attr_ZRMB]: real,
  [ATT.attr_totalRechargeGold]: all,
  [ATT.attr_todayrecharge_real_rmb]: realToday,
  [ATT.attr_todayrecharge_rmb]: allToday,
})

/** The fields of the login record in which the client reads the sums. */
export function toRecord(player: Player) {
  const { real, all, realToday, allToday } = totalsOf(player)
  return {
    realRechargeMoney: real,
    // the client keeps this sum in two attributes
    totalRechargeMoney: real,
    rechargeMoney: all,
    todayRealRechargeMoney: realToday,
    todayRechargeMoney: allToday,
  }
}

/** Adds a recharge to the character's sums, and reports it to other features. */
export function credit(player: Player, cents: number, { withoutMoney = false } = {}): void {
  const { real, all, realToday, allToday } = totalsOf(player)
  const money = withoutMoney ? 0 : cents
  player.role.paid = {
    real: real + money,
    realToday: realToday + money,
    all: all + cents,
    allToday: allToday + cents,
  }
  tell(player, toAttributes(player.role.paid))
  player.game.announce('recharged', player)
  player.game.announce('counted', player, 'paidYuan', cents / 100)
  if (!withoutMoney) player.game.announce('counted', player, 'realYuan', cents / 100)
}

/** Sets the sums of the day to 0 at midnight. */
export function resetTodaysTotals(player: Player): void {
  const { paid } = player.role
  if (!paid?.allToday) return
  player.role.paid = { ...paid, realToday: 0, allToday: 0 }
}
