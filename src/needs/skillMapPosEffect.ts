// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

export const skillMapPosEffect = need('combat', {
  /** Plays an effect once at a point of the map in pixels, for `_time` ms; `_zIndex` puts it in front. */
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
