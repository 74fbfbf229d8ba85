// Calls that the room `core` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** Loading of data files. */
export const loaderManager = need('core', {
  /**
   * Loads a file, passes it to `read`, then calls `done`. If loading or reading fails, the player is told and can try
   * again; until then `done` isn't called.
   */
  loadData: (_path: string, _read: (bytes: Uint8Array) => void, _done: () => void): void => {},
  /** Called when the design tables have been loaded. */
  tablesLoaded: (): void => {},
})
