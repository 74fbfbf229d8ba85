// Calls that the room `items` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The window of the storage. */
export const storageView = need('items', {
  /** Whether the storage is open, and a tap there moves an item at once. */
  toggleQuick: (): boolean => false,
})
