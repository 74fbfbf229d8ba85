// Which gear a player would miss: it never goes by itself.
import { row } from '../content/tables'
import { placesOf } from '../src/items/things/pairs'
import { BAG, itemAt } from './bag'
import type { Player } from './world/Player'

const ALL = 3

/** It is better than what is worn in its place, or will be once the player may wear it. */
export function isOfUse(player: Player, id: string): boolean {
  const gear = row('EquipCfg', id)
  if (!gear || ![ALL, undefined, player.role.job].includes(gear.needJob)) return false
  if ((gear.needLv ?? 0) > player.lv) return true
  return placesOf(gear).some(place => {
    const worn = itemAt(player, gear.otherIndex, place)
    return !worn || gear.itemLv > (row('EquipCfg', worn.id)?.itemLv ?? 0)
  })
}

/** Something in the bag is better than what is worn, and could be put on now. */
export const hasBetter = (player: Player): boolean =>
  (player.role.items ?? []).some(
    ({ id, currentIndexX }) =>
      currentIndexX === BAG && (row('EquipCfg', id)?.needLv ?? 0) <= player.lv && isOfUse(player, id),
  )
