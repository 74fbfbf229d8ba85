import type { Player } from '../../world/Player'
import { give, hasRoomFor } from './bag'

/** A ring (行者戒指). Each piece of gear takes a slot of its own. */
const RING = 'E136'

/** Fills every free slot of the player's bag. */
export function fillBag(player: Player): void {
  while (hasRoomFor(player, [])) give(player, RING)
}
