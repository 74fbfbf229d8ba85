// Calls that the room `world` fills in; see `src/engine/needs.ts`.
import type { ATT } from '../config/ATT'
import { need } from '../engine/needs'

/** A figure on the map, as far as messages move and change it. */
export interface Figure {
  /** A `CritterType`. */
  readonly type: number
  /** Its cell. */
  readonly logicX: number
  readonly logicY: number
  /** The plate over its head. */
  readonly mHead?: { updateName(): void } | null
  getAttValue(att: ATT): unknown
  /** Stores an attribute, and updates what shows it. */
  setAttValue(att: ATT, value: unknown): void
  /** Updates what shows an attribute. */
  updateAttValue(att: ATT): void
  updateModel(): void
  /** Updates the halo (光环). */
  updateGuangHuan(): void
  isDead(): boolean
  // what the server reports about its steps; `dir` is a direction from 0 to 7, and `x`, `y` a cell
  notifyWalk(dir: number, x: number, y: number): void
  notifyRun(dir: number, x: number, y: number): void
  notifyStopMove(x: number, y: number): void
  /** Moves it to the cell where the server has it. */
  recorrectPos(dir: number, x: number, y: number): void
  cancleMoving(): void
  /** Adds a straight line of cells to its way. */
  addWalkPath(dir: number, cells: number): void
  doWalk(): void
  doRun(): void
  doStand(): void
  removeAllActions(): void
  /** Sits down at the campfire, which has larger flames for a moment if they are to be `big`. */
  doKaohuo(big: boolean): void
  /** Shows a bubble over the head with an item that was won, and the number of items. */
  showQipo(itemId: string, count: number): void
  /** Selects the figure, as a click of the player does. */
  doMouseClick(): void
}

/** The figures on the map. */
export const critterManager = need('world', {
  /** The figure with this id. */
  getCritter: (_id: string): Figure | null | undefined => null,
  /** The figures near the player that pass a test, within 10 cells unless a range is given. */
  getNearCritters: (_test: (figure: Figure) => boolean, _range?: number): readonly Figure[] => [],
})
