// Calls that the room `platform` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** Sends a caught failure to the error collector. */
export const bmobUtils = need('platform', {
  reportError: (_error: unknown): void => {},
})
