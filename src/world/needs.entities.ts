// What the figures on the map ask of the rooms above. Each slot bears the name of the class that fills it, each call
// the name of its operation.
import { need } from '../engine/needs'

export const pfManger = need('platform', {
  /** On some editions players step faster. */
  isDrovan: (): boolean => false,
})

export const mapManager = need('world', {
  /** The player is on the way to a map that hasn't loaded yet. */
  isMapChanging: (): boolean => false,
})

// ---- combat ----

export const skillControl = need('combat', {
  /** Casts what the player's settings leave to the client, once a frame. */
  checkAutoSkill: (): void => {},
  /** Milliseconds until the next skill may be cast; negative when it might have been already. */
  getPublicCdTime: (): number => Number.NEGATIVE_INFINITY,
})
export const skillMapPosEffect = need('combat', {
  /** Plays an effect once at a point of the map in pixels, for so many milliseconds, so far in front. */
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
export const skillKaoHuoEffect = need('combat', {
  /** The flames between somebody and the camp fire's cell. */
  play: (
    _id: string,
    _effectId: number,
    _dir: number,
    _x: number,
    _y: number,
    _delay: number,
    _time: number,
    _count: number,
    _extra: number,
  ): void => {},
})

// ---- tasks, items ----

export const taskManager = need('tasks', {
  /** The current main task ends at the townsperson whom the player is heading for. */
  checkIsMainTaskNpc: (): boolean => false,
})
export const itemManager = need('items', {
  /** The effect that stands for the item's icon; 0 for none. */
  getItemConfigEffecyById: (_id: string): number => 0,
})
