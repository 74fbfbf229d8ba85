// How pets and partners go along with a player.
import { feature } from '../feature'
import { Companion, Pet } from '../world/Companion'
import { type Cell, next } from '../world/cells'
import { Partner } from '../world/Partner'
import type { Player } from '../world/Player'

export default feature({ arrived: escort })

/** Puts beside a player who goes with it. */
export function escort(player: Player): void {
  for (const old of player.followers) if (old instanceof Companion) dismiss(player, old)
  const { partner, pet } = player.role
  if (partner && !player.fusion) join(player, new Partner(player))
  if (pet) join(player, new Pet(player, pet))
}

/** Puts somebody on a cell of his own beside the player with whom he goes. */
export function join(player: Player, one: Companion): void {
  const { region, followers } = player
  const isTaken = ({ x, y }: Cell) => [...followers].some(other => other.x === x && other.y === y)
  const beside = [...Array(8).keys()].map(dir => next(player, dir + 2))
  followers.add(one)
  region?.put(one, beside.find(cell => region.isFree(cell) && !isTaken(cell)) ?? player)
}

/** Takes somebody away who goes with a player; `silently` if all who see him know. */
export function dismiss(player: Player, one: Companion, { silently = false } = {}): void {
  player.followers.delete(one)
  one.region?.leave(one, { silently })
}
