// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** Picking up items from the ground. */
export const pickManager = need('combat', {
  /** Updates which items on the ground the player wants. */
  refreshDropItems: (): void => {},
  /** Picks up what is near, and walks to the next item. */
  doAutoPickup: (): void => {},
  /** Removes an item that is no longer on the ground. */
  remNeedPickItemById: (_id: string): void => {},
})
