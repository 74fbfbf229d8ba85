// The sign-in of the double festival (充值签到): each day with a recharge counts.
import { countOncePerDay } from '../../base/activities'
import { feature } from '../../feature'
import { totalsOf } from '../../payment/totals'
import type { Player } from '../../world/Player'

const signIn = (player: Player): void => {
  if (totalsOf(player).allToday > 0) countOncePerDay(player, 'festivalSigns')
}

export default feature({
  conditions: { festivalSigns: 'counted' },
  recharged: signIn,
  // the player may have recharged today before the festival began
  ready: signIn,
})
