// Calls that the room `platform` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The collector of errors. */
export const bmobUtils = need('platform', {
  reportError: (_error: unknown): void => {},
})
