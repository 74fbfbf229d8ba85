// Admission to maps. Every way onto a map asks here: a journey, a login, a call, and bots who accompany a player.
import { findRow } from '../../content/tables'
import { attempt, Refusal } from '../base/Refusal'
import type { Place } from '../base/Role'
import { entrance, home, isAbroad } from './maps'
import type { Player } from './Player'

/**
 * Refuses a player whom a feature keeps out of a map (its hook `admits`). Returns where he arrives: at `to`, or where
 * the feature puts him.
 */
export function needAdmission(player: Player, to: Place): Place {
  if (!findRow('MapCfg', to.map)) throw new Refusal('e_map')
  const holders = player.game.features.withPart('admits')
  return holders.reduce((place, holder) => holder.admits?.(player, place) ?? place, to)
}

/** Whether a player is admitted to a place. */
export const mayStand = (player: Player, to: Place): boolean =>
  attempt(() => needAdmission(player, to)) !== undefined

/** The place `to`, or else the player's last place outside of an instance map, or else the home map. */
export function reachable(player: Player, to: Place): Place {
  const { back = to } = player.role
  // the last place is no way out if it is on the cross-server server, to which the client would have to connect first
  const places = isAbroad(back.map) ? [to] : [to, back]
  for (const wanted of places) {
    const admitted = attempt(() => needAdmission(player, wanted))
    if (admitted) return admitted
  }
  return entrance(home)
}
