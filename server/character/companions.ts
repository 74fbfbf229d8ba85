// How pets and partners go along with a player.
import { feature } from '../feature'
import { Companion, Pet } from '../world/Companion'
import { type Cell, next } from '../world/cells'
import { Partner } from '../world/Partner'
import type { Player } from '../world/Player'

export default feature({ arrived: escort })

/** Puts beside a player who goes with it. */
export function escort(player: Player): void {
  for (const old of player.followers)
    if (old instanceof Companion) {
      player.followers.delete(old)
      old.region?.leave(old)
    }
  const { partner, pet } = player.role
  const { region } = player
  const isFree = (cell: Cell) => region?.isFree(cell) === true
  const beside = [...Array(8).keys()].map(dir => next(player, dir + 2)).filter(isFree)
  for (const one of [partner && new Partner(player), pet && new Pet(player, pet)])
    if (one) {
      player.followers.add(one)
      region?.put(one, beside.shift() ?? player)
    }
}
