import { need } from '../engine/needs'

export const tishengManager = need('hud', {
  /** The features in which the player can raise something now. */
  hints: (): readonly string[] => [],
  /** Puts a feature on that list, or takes it off. */
  showTisheng: (_sysId: string, _show: boolean): void => {},
})
