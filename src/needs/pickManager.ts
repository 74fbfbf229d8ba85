// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

export const pickManager = need('combat', {
  /** Works out anew which drops on the ground are wanted. */
  refreshDropItems: (): void => {},
  /** Picks up what lies near, by key or by itself. */
  doAutoPickup: (_flag: boolean): void => {},
  /** The drop is no longer there to be picked up. */
  remNeedPickItemById: (_id: string): void => {},
})
