// What the map and those who live on it ask of the rooms above.
import { need } from '../engine/needs'
import type { CritterBase } from './CritterBase'

/** The player's controller. */
export const selfControl = need('combat', {
  /** Makes the entity the player's target, as a tap on it does. */
  doCritterClick: (_critter: CritterBase): void => {},
})
