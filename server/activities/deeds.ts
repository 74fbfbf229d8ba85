// The conditions that many activities use: the player's level, killed monsters, good gear and login days.
import { findRow } from '../../content/tables'
import { countDeed, countOncePerDay, showClaimable } from '../base/activities'
import { huntersOf } from '../base/fights/hunt'
import { WORN } from '../base/goods/bag'
import { feature } from '../feature'
import { Monster } from '../world/Monster'

/** The quality of blue gear. */
const BLUE = 2

export default feature({
  conditions: {
    level: player => player.lv,
    kills: 'counted',
    eliteKills: 'counted',
    bossKills: 'counted',
    loginDays: 'counted',
    fineGear: ({ role }) =>
      (role.items ?? []).filter(
        ({ id, currentIndexX }) => currentIndexX === WORN && (findRow('EquipCfg', id)?.quality ?? 0) >= BLUE,
      ).length,
  },

  // a new level may open activities
  grew: player => showClaimable(player),
  did(player, deed) {
    if (deed === 'wore') showClaimable(player, 'fineGear')
    if (deed === 'gathered') countDeed(player, deed)
  },
  /** Counts the monster for everybody who fought it. */
  killed(victim) {
    if (!(victim instanceof Monster)) return
    for (const hunter of huntersOf(victim).keys()) {
      countDeed(hunter, 'kills')
      if (victim.isBoss) countDeed(hunter, 'bossKills')
      else if (victim.isElite) countDeed(hunter, 'eliteKills')
    }
  },

  // runs at a login, at midnight and when an activity begins, so the day counts in each of these cases
  ready: player => countOncePerDay(player, 'loginDays'),
})
