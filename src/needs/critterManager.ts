// Calls that the room `world` fills in; see `src/engine/needs.ts`.
import type { ATT } from '../config/ATT'
import { need } from '../engine/needs'

/** A figure on the map, as far as messages move and change it. */
export interface Figure {
  readonly type: number
  readonly logicX: number
  readonly logicY: number
  readonly mHead?: { updateName(): void } | null
  getAttValue(att: ATT): unknown
  /** Stores an attribute, and updates what shows it. */
  setAttValue(att: ATT, value: unknown): void
  /** Updates what shows an attribute. */
  updateAttValue(att: ATT): void
  updateModel(): void
  updateGuangHuan(): void
  isDead(): boolean
  notifyWalk(dir: number, x: number, y: number): void
  notifyRun(dir: number, x: number, y: number): void
  notifyStopMove(x: number, y: number): void
  recorrectPos(dir: number, x: number, y: number): void
  cancleMoving(): void
  addWalkPath(dir: number, cells: number): void
  doWalk(): void
  doRun(): void
  doStand(): void
  removeAllActions(): void
  /** Sits down at the campfire, which has larger flames for a moment if they are to be `big`. */
  doKaohuo(big: boolean): void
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
