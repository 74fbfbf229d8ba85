// Calls that the room `core` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

export const loaderManager = need('core', {
  /**
   * Loads a file of the data bundle, has it read, then calls `done`. When it doesn't come or `read` throws, the
   * player is told and can try again; `done` waits for that.
   */
  loadData: (_path: string, _read: (bytes: Uint8Array) => void, _done: () => void): void => {},
  /** The design tables are in. */
  tablesLoaded: (): void => {},
})
