// Calls that the room `hud` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

export const tishengManager = need('hud', {
  /** The features in which the player can raise something now. */
  hints: (): readonly string[] => [],
  /** Adds the feature to them, or takes it out. */
  showTisheng: (_system: string, _show: boolean): void => {},
})
