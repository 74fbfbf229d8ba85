// Cells for skills: where a skill can be aimed, and where the player has to stand to use it.
import { GameAPI } from '../../core/GameAPI'
import type { CritterBase } from '../../world/figures/CritterBase'
import type { DIR } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { CritterUtils, type Point } from '../../world/figures/CritterUtils'
import { MapLayer } from '../../world/map/MapLayer'

type Cell = Readonly<Point>

const isBlocked = ({ x, y }: Cell): boolean => MapLayer.instance?.getLogicBlock(x, y) ?? false
const cellAhead = CritterUtils.getOffsetPosByDir
/** Turns a direction by eighths of a circle. 16 is added because the remainder of a negative number is negative. */
const turn = (dir: DIR, by: number): DIR => (dir + by + 16) % 8
/** The direction from one cell to another. */
export const dirTo = (from: Cell, to: Cell): DIR => CritterUtils.getLogicPosDir(from.x, from.y, to.x, to.y)

/** The first free cell `steps` away. The directions to try are offsets from `dir`, in eighths of a circle. */
function freeAround(from: Cell, dir: DIR, steps: number, offsets: readonly number[]): Cell | undefined {
  for (const offset of offsets) {
    const cell = cellAhead(from, turn(dir, offset), steps)
    if (!isBlocked(cell)) return cell
  }
  return undefined
}
/** Offsets for a full circle that starts opposite to `dir`, and for only its four right angles. */
const behindFirst = [4, 5, 6, 7, 0, 1, 2, 3]
const straightBehindFirst = [4, 6, 0, 2]
/** Offsets from straight ahead alternately to both sides, and finally straight back. */
const aheadFirst = [0, -1, 1, -2, 2, -3, 3, 4]

const playerCell = (): Cell => GameAPI.self?.getLogicPos() ?? { x: 0, y: 0 }

/** Whether a cell is within the reach of a skill. Each axis is measured separately, so the area is a square. */
export function checkPosCanAttack(x: number, y: number, reach: number): boolean {
  const from = playerCell()
  return Math.abs(x - from.x) <= reach && Math.abs(y - from.y) <= reach
}

/** The direction from one figure to another. */
export const getTwoCrittersDir = (a: CritterBase, b: CritterBase): DIR =>
  dirTo(a.getLogicPos(), b.getLogicPos())

/** The farthest free cell up to `steps` ahead, beyond obstacles or only up to the first one. */
export function findDirAttackPos(from: Cell, dir: DIR, steps: number, { stopsAtBlock = false } = {}): Point {
  let end = from
  for (let n = 1; n <= steps; n++) {
    const cell = cellAhead(from, dir, n)
    if (!isBlocked(cell)) end = cell
    else if (stopsAtBlock) break
  }
  return { ...end }
}

/** The cell `steps` in front of a figure on the player's side, or the figure's own cell if that is blocked. */
export function findAttackPos(id: string, steps = 1): Point | undefined {
  const target = CritterManager.instance.getCritterBase(id)?.getLogicPos()
  if (!target) return undefined
  const cellInFront = cellAhead(target, dirTo(target, playerCell()), steps)
  return isBlocked(cellInFront) ? target : cellInFront
}

/** A cell `steps` away from the player, in the direction away from a figure. */
export function findAttackPosReverse(id: string, steps = 1): Point | undefined {
  const figure = CritterManager.instance.getCritterBase(id)?.getLogicPos()
  if (!figure) return undefined
  const from = playerCell()
  const dir = dirTo(figure, from)
  const count = Math.abs(steps) || 1
  // with obstacles on all sides it is the last cell that was tried
  return { ...(freeAround(from, dir, count, aheadFirst) ?? cellAhead(from, turn(dir, 4), count)) }
}

/** The cell to which the player can go to reach a figure with a skill. */
export function findOnePosCanAttack(target: CritterBase | null | undefined, reach: number): Point {
  const from = playerCell()
  if (!target || !MapLayer.instance) return from
  const to = target.getLogicPos()
  const squaredDistance = (to.x - from.x) ** 2 + (to.y - from.y) ** 2
  // a figure can't be attacked from its own cell
  const next = squaredDistance === 0 && freeAround(from, GameAPI.self?.dir ?? 0, 1, behindFirst)
  if (next) return { ...next }

  // the cells around the target are tried from the one that faces the player
  const dir = dirTo(from, to)
  let cell: Cell | undefined
  const isNextTo = squaredDistance === 1 || squaredDistance === 2
  if (reach <= 1) cell = isNextTo ? from : freeAround(to, dir, 1, behindFirst)
  else if (squaredDistance > reach * reach)
    cell = freeAround(to, dir, reach, straightBehindFirst) ?? freeAround(to, dir, reach, behindFirst)
  return { ...(cell ?? to) }
}
