// Calls that the room `items` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

export const storageView = need('items', {
  /** The storage is in sight, and a tap there moves an item at once. */
  toggleQuick: (): boolean => false,
})
