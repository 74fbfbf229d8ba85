// The double festival: a recharge on a day of it signs in for that day.
import { countToday } from '../../base/activities'
import { feature } from '../../feature'
import { totalsOf } from '../../payment/totals'
import type { Player } from '../../world/Player'

const sign = (player: Player): void => {
  if (totalsOf(player).allToday > 0) countToday(player, 'festivalSigns')
}

export default feature({
  conditions: { festivalSigns: 'counted' },
  paid: sign,
  // it may have been before the festival began
  ready: sign,
})
