// Calls that the room `hud` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** Hints about what the player can improve now. */
export const tishengManager = need('hud', {
  /** The systems with such a hint. */
  hints: (): readonly string[] => [],
  /** Adds or removes the hint of a system. */
  showTisheng: (_system: string, _show: boolean): void => {},
})
