// Calls that the room `social` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The player's guild. */
export const familyManager = need('social', {
  /** The level of the player's guild; undefined if he has none. */
  level: (): number | undefined => undefined,
  /** The name of the player's guild; empty if he has none. */
  familyName: (): string => '',
})
