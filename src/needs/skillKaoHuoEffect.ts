// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The effect of sitting at the campfire. */
export const skillKaoHuoEffect = need('combat', {
  /** Plays the flames between a figure and the campfire's cell. Times are in ms. */
  play: (
    _id: string,
    _effectId: number,
    _dir: number,
    _x: number,
    _y: number,
    _delay: number,
    _time: number,
  ): void => {},
})
