// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { Follower } from '../world/figures/Follower'

/** Pets that fetch items from the ground. */
export const petPickManager = need('combat', {
  /** Whether the player's pet is on its way to an item. */
  isPicking: (): boolean => false,
  /** Whether the player has such a pet, the map allows it, and the bag has room. */
  isAtWork: (): boolean => false,
  /** Whether the pet has failed to fetch an item. */
  hasLeft: (_id: string): boolean => false,
  /** Whether there are items nearby that the pet still has to fetch. */
  hasWork: (): boolean => false,
  /** Removes an item that is no longer on the ground. */
  remNeedPickItemById: (_id: string): void => {},
  /** Whether the player has such a pet. */
  hasPetPick: (): boolean => false,
  /** Adds the player's own pet when it appears. Some kinds only follow him and fetch nothing. */
  addPickPet: (_pet: Follower, _fetchesItems: boolean): void => {},
  /** Removes a pet; without an id the player's own. */
  removePickPet: (_id?: string): void => {},
  /** Updates the pet's speed, which depends on the memberships of its owner. */
  updateMoveSpeed: (): void => {},
})
