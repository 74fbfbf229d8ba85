// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** Effects on the ground. */
export const skillMapPosEffect = need('combat', {
  /** Plays an effect once at a position in map pixels, for `_time` ms. A higher `_zIndex` is further in front. */
  playAtPixels: (
    _effectId: number,
    _dir: number,
    _px: number,
    _py: number,
    _delay: number,
    _time: number,
    _zIndex: number,
  ): void => {},
})
