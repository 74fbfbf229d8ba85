import type { Player } from '../../world/Player'
import { give, hasRoomFor, type Item } from './bag'

/** A ring (行者戒指). Each piece of gear takes a slot of its own. */
const RING = 'E136'

/** Fills every free slot of the player's bag. */
export function fillBag(player: Player): void {
  while (hasRoomFor(player, [])) give(player, RING)
}

/** The body of C_551, which puts on a piece of gear. The server chooses the slot where it is worn. */
export function requestToWear(piece: Item | undefined) {
  if (!piece) throw new Error('there is no such piece')
  const { currentIndexX: container, currentIndexY: slot, realId } = piece
  return { container, slot, wanted: -1, realId }
}
