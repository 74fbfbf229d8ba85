// The activities that thank players for recharging: counts what each player recharges.
import { countDeed, countOncePerDay } from '../base/activities'
import { feature } from '../feature'
import { totalsOf } from '../payment/totals'

declare module '../base/Role' {
  interface Role {
    /** The cents of the character's recharges that activities have counted so far. */
    countedMoney?: number
  }
}

export default feature({
  conditions: { payYuan: 'counted', payCents: 'counted', payDays: 'counted' },
  // the page of this activity shows the cents of today, and the days with a recharge
  counts: { kf_zzhl: (player, days) => `${totalsOf(player).realToday};${days}` },

  // recharges from before the first login with this feature don't count
  entered(player) {
    player.role.countedMoney ??= totalsOf(player).real
  },
  recharged(player) {
    const { real } = totalsOf(player)
    const cents = real - (player.role.countedMoney ?? 0)
    player.role.countedMoney = real
    if (cents <= 0) return
    countDeed(player, 'payCents', cents)
    countDeed(player, 'payYuan', cents / 100)
    countOncePerDay(player, 'payDays')
  },
})
