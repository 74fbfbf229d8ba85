// Where a skill can go, and where one stands to use it. All are cells.
import { GameAPI } from '../../core/GameAPI'
import type { CritterBase } from '../../world/figures/CritterBase'
import type { DIR } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { CritterUtils, type Point } from '../../world/figures/CritterUtils'
import { MapLayer } from '../../world/map/MapLayer'

type Cell = Readonly<Point>

const isBlocked = ({ x, y }: Cell): boolean => MapLayer.instance?.getLogicBlock(x, y) ?? false
const along = CritterUtils.getOffsetPosByDir
const turned = (dir: DIR, by: number): DIR => (dir + by + 16) % 8
export const dirTo = (from: Cell, to: Cell): DIR => CritterUtils.getLogicPosDir(from.x, from.y, to.x, to.y)

/** The first free one of the cells `steps` away, by the turns from a direction. */
function freeAround(from: Cell, dir: DIR, steps: number, turns: readonly number[]): Cell | undefined {
  for (const turn of turns) {
    const cell = along(from, turned(dir, turn), steps)
    if (!isBlocked(cell)) return cell
  }
  return undefined
}
/** From behind one round, and the straight ones of these. */
const fromBehind = [4, 5, 6, 7, 0, 1, 2, 3]
const squareFromBehind = [4, 6, 0, 2]
/** From straight on to both sides, and last straight back. */
const aside = [0, -1, 1, -2, 2, -3, 3, 4]

const player = (): Cell => GameAPI.self?.getLogicPos() ?? { x: 0, y: 0 }

export function checkPosCanAttack(x: number, y: number, reach: number): boolean {
  const at = player()
  return Math.abs(x - at.x) <= reach && Math.abs(y - at.y) <= reach
}

export const getTwoCrittersDir = (a: CritterBase, b: CritterBase): DIR =>
  dirTo(a.getLogicPos(), b.getLogicPos())

/** Up to `steps` ahead: as far as there is a free cell at all, or only up to the first block. */
export function findDirAttackPos(from: Cell, dir: DIR, steps: number, { stopsAtBlock = false } = {}): Point {
  let end = from
  for (let n = 1; n <= steps; n++) {
    const cell = along(from, dir, n)
    if (!isBlocked(cell)) end = cell
    else if (stopsAtBlock) break
  }
  return { ...end }
}

/** The cell `steps` before a figure, as the player comes; where that is blocked, on the same cell. */
export function findAttackPos(id: string, steps = 1): Point | undefined {
  const target = CritterManager.instance.getCritterBase(id)?.getLogicPos()
  if (!target) return undefined
  const before = along(target, dirTo(target, player()), steps)
  return isBlocked(before) ? target : before
}

/** The cell `steps` away from a figure. */
export function findAttackPosReverse(id: string, steps = 1): Point | undefined {
  const from = CritterManager.instance.getCritterBase(id)?.getLogicPos()
  if (!from) return undefined
  const at = player()
  const dir = dirTo(from, at)
  const count = Math.abs(steps) || 1
  return { ...(freeAround(at, dir, count, aside) ?? along(at, turned(dir, 4), count)) }
}

/** Where the player can go to reach a figure. */
export function findOnePosCanAttack(target: CritterBase | null | undefined, reach: number): Point {
  const at = player()
  if (!target || !MapLayer.instance) return at
  const to = target.getLogicPos()
  const square = (to.x - at.x) ** 2 + (to.y - at.y) ** 2
  // nobody strikes from the same cell
  const next = square === 0 && freeAround(at, GameAPI.self?.dir ?? 0, 1, fromBehind)
  if (next) return { ...next }

  const dir = dirTo(at, to)
  let found: Cell | undefined
  if (reach <= 1) found = square === 1 || square === 2 ? at : freeAround(to, dir, 1, fromBehind)
  else if (square > reach * reach)
    found = freeAround(to, dir, reach, squareFromBehind) ?? freeAround(to, dir, reach, fromBehind)
  return { ...(found ?? to) }
}
