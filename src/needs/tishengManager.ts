import { need } from '../engine/needs'

export const tishengManager = need('hud', {
  /** The features in which the player can raise something now. */
  hints: (): readonly string[] => [],
})
