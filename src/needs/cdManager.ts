// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

type Id = string | number

export const cdManager = need('combat', {
  /** What has the key cools down for `_ms`. */
  setCd: (_key: Id, _ms: number): void => {},
  /** What has the key may be used again. */
  isEnd: (_key: string | number): boolean => true,
  /** Milliseconds until then. */
  getLeftTime: (_key: string | number): number => 0,
})
