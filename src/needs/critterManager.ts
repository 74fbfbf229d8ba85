// Calls that the room `world` fills in; see `src/engine/needs.ts`.
import type { ATT } from '../config/ATT'

import { need } from '../engine/needs'

/** An entity of the map, as messages move and change it. */
export interface Figure {
  readonly type: number
  readonly logicX: number
  readonly logicY: number
  readonly mHead?: { updateName(): void } | null
  getAttValue(att: ATT): unknown
  /** Writes the attribute and redraws what shows it. */
  setAttValue(att: ATT, value: unknown): void
  /** Redraws what shows the attribute. */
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
  doKaohuo(on: boolean): void
  showQipo(itemId: string, count: number): void
  /** What a click of the player on it does. */
  doMouseClick(): void
}

export const critterManager = need('world', {
  /** Anybody on the map, by id. */
  getCritter: (_id: string): Figure | null | undefined => null,
  /** The figures near the player that pass the test; within 10 cells unless a range is named. */
  getNearCritters: (_test: (figure: Figure) => boolean, _range?: number): readonly Figure[] => [],
})
