// Calls that the room `world` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { SelfData } from '../world/player/SelfData'

/** The player's own data, `GameAPI.selfData`. */
export const selfData = need('world', {
  /** Creates the data. Called at a login that finds none. */
  create: (): void => {},
  /** Runs `take`, which updates the data from a repeated login, and reports the changes. */
  renew: (_take: (self: SelfData) => void): void => {},
})
