// Calls that the room `world` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** Calculations with cells. */
export const critterUtils = need('world', {
  /** The direction from one cell to another, 0 to 7. */
  getLogicPosDir: (_x0: number, _y0: number, _x1: number, _y1: number): number => 0,
})
