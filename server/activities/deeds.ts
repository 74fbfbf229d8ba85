// What the rewards of activities ask for, as far as it concerns everybody: growing, hunting, gear, and coming back.
import { row } from '../../content/tables'
import { count, countToday, look } from '../base/activities'
import { huntersOf } from '../base/fights/hunt'
import { WORN } from '../base/goods/bag'
import { feature } from '../feature'
import { Monster } from '../world/Monster'

/** Blue, as the player sees it. */
const FINE = 2

export default feature({
  conditions: {
    level: player => player.lv,
    kills: 'counted',
    eliteKills: 'counted',
    bossKills: 'counted',
    loginDays: 'counted',
    fineGear: ({ role }) =>
      (role.items ?? []).filter(
        ({ id, currentIndexX }) => currentIndexX === WORN && (row('EquipCfg', id)?.quality ?? 0) >= FINE,
      ).length,
  },

  // with a level one may join what was closed before
  grew: player => look(player),
  did(player, deed) {
    if (deed === 'wore') look(player, 'fineGear')
    if (deed === 'gathered') count(player, deed)
  },
  /** Everybody who took part in the hunt. */
  killed(victim) {
    if (!(victim instanceof Monster)) return
    for (const hunter of huntersOf(victim).keys()) {
      count(hunter, 'kills')
      if (victim.isBoss) count(hunter, 'bossKills')
      else if (victim.isElite) count(hunter, 'eliteKills')
    }
  },

  // a day counts whether one comes on it, is there as it begins, or as the activity does
  ready: player => countToday(player, 'loginDays'),
})
