// Calls that the room `shop` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The treasure bowl (聚宝盆), from which the player claims charms. */
export const juBaoPenManager = need('shop', {
  /** Whether the server has sent its state. */
  isKnown: (): boolean => false,
  /** The free claims that are left today; 0 or less if there are none. */
  getLeftCount: (): number => 0,
  /** The ms until the next free claim; 0 or less if it can be made now. */
  getLeftTime: (): number => 0,
  /** The level that the player needs for the next claim. */
  getCanGetLevel: (): number => 0,
  /** Whether all of today's stages are claimed, and the next stage. */
  checkGetAll: (): readonly [isAll: boolean, next?: { openDay: number; realRechargeMoney: number }] => [true],
  /** Sets whether its red dot is visible. */
  setRed: (_isDue: boolean): void => {},
})
