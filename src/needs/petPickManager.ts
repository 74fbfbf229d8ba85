// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { Follower } from '../world/figures/Follower'

export const petPickManager = need('combat', {
  /** The player's pet is after something that lies on the ground. */
  isPicking: (): boolean => false,
  /** There is a pet that fetches things here, and room for them. */
  isAtWork: (): boolean => false,
  /** It has tried in vain to fetch that. */
  hasLeft: (_id: string): boolean => false,
  /** Something lies near that it has still to fetch. */
  hasWork: (): boolean => false,
  /** The drop is no longer there. */
  remNeedPickItemById: (_id: string): void => {},
  /** There is such a pet. */
  hasPetPick: (): boolean => false,
  /** The player's own pet has come. */
  addPickPet: (_pet: Follower, _picks: boolean): void => {},
  /** Without an id the pet of the player, whichever it is. */
  removePickPet: (_id?: string): void => {},
  /** The pet goes as fast as its owner. */
  updateMoveSpeed: (): void => {},
})
