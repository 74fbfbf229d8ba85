// Companions: the partner and the pet that follow a player.
import { feature } from '../feature'
import { Companion, Pet } from '../world/Companion'
import { type Cell, next } from '../world/cells'
import { Partner } from '../world/Partner'
import type { Player } from '../world/Player'

export default feature({ arrived: escort })

/** Replaces the player's companions by his current ones, next to him. */
export function escort(player: Player): void {
  for (const old of player.followers) if (old instanceof Companion) dismiss(player, old)
  const { partner, pet } = player.role
  if (partner && !player.fusion) join(player, new Partner(player))
  if (pet) join(player, new Pet(player, pet))
}

/** Puts a companion on a free cell next to its player. */
export function join(player: Player, companion: Companion): void {
  const { region, followers } = player
  const isTaken = ({ x, y }: Cell) => [...followers].some(other => other.x === x && other.y === y)
  // clockwise from the cell to his right
  const cellsAround = [2, 3, 4, 5, 6, 7, 0, 1].map(dir => next(player, dir))
  followers.add(companion)
  region?.put(companion, cellsAround.find(cell => region.isFree(cell) && !isTaken(cell)) ?? player)
}

/** Removes a companion. `silently` sends nothing to the players who see it, because they know already. */
export function dismiss(player: Player, companion: Companion, { silently = false } = {}): void {
  player.followers.delete(companion)
  companion.region?.leave(companion, { silently })
}
