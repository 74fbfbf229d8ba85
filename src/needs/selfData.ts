// Calls that the room `world` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { SelfData } from '../world/player/SelfData'

/** Makes `GameAPI.selfData` when there is none. */
export const selfData = need('world', {
  create: (): void => {},
  /** Runs `take`, by which the record learns anew what the server tells of the player, and tells of what has changed. */
  renew: (_take: (self: SelfData) => void): void => {},
})
