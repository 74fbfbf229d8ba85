// Calls that the room `social` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

export const familyStorePanel = need('social', {
  /** The guild's store is in sight, and a tap there moves an item at once. */
  quickOper: (): boolean => false,
})
