// Calls that the room `shop` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

export const juBaoPenManager = need('shop', {
  /** The server has told of it. */
  isKnown: (): boolean => false,
  /** Claims that are free today. */
  getLeftCount: (): number => 0,
  /** Milliseconds until the next one. */
  getLeftTime: (): number => 0,
  /** The player's level that it takes. */
  getCanGetLevel: (): number => 0,
  /** Whether all of today's stages are claimed, and the next stage. */
  checkGetAll: (): readonly [isAll: boolean, next?: { openDay: number; realRechargeMoney: number }] => [true],
  /** Whether its dot is lit. */
  setRed: (_isDue: boolean): void => {},
})
