// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

type Id = string | number

/** Cooldowns, by a key that the caller chooses. */
export const cdManager = need('combat', {
  /** Starts a cooldown of `_ms`. */
  setCd: (_key: Id, _ms: number): void => {},
  /** Whether a cooldown is over. */
  isEnd: (_key: Id): boolean => true,
  /** The ms until a cooldown is over. */
  getLeftTime: (_key: Id): number => 0,
})
