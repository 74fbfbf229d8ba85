// Announcements to the whole server: defeated bosses, rare finds, and high levels.
import { findRow } from '../../content/tables'
import { announceAll } from '../base/announce'
import { feature } from '../feature'
import { Monster } from '../world/Monster'

/** Items from this quality on are announced. */
const RARE_QUALITY = 4
/** Every tenth level is announced, from level 20 on. */
const [FIRST_ANNOUNCED, ANNOUNCED_STEP] = [20, 10]

/** Whether a found item is announced. Stackable items are too common for that. */
const isRare = (id: string): boolean => {
  const { quality = 0, stack } = findRow('ItemCfg', id) ?? {}
  return quality >= RARE_QUALITY && stack === 1
}

export default feature({
  killed(victim) {
    if (!(victim instanceof Monster) || !victim.isBoss || !victim.region) return
    const { owner, region, row } = victim
    if (owner) announceAll(region.game, 'boss', owner.fullName, region.map, row.id)
  },
  did(player, deed, id) {
    if (deed === 'found' && isRare(id))
      announceAll(player.game, 'find', player.fullName, player.place.map, id)
  },
  grew({ isBot, game, fullName, lv }) {
    if (!isBot && lv >= FIRST_ANNOUNCED && lv % ANNOUNCED_STEP === 0) announceAll(game, 'level', fullName, lv)
  },
})
