// Calls that the room `social` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The window of the guild's store. */
export const familyStorePanel = need('social', {
  /** Whether the guild's store is open, and a tap there moves an item at once. */
  quickOper: (): boolean => false,
})
