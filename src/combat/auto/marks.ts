// Areas that an enemy has marked on the ground before he strikes there. The automatic fight leaves them in time, and so
// does the figure on its way there.
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import type { Character } from '../../world/figures/Character'
import { CritterType, type DIR } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { CritterUtils, type Point } from '../../world/figures/CritterUtils'
import type { Trap } from '../../world/figures/Trap'
import { AStar } from '../../world/map/AStar'
import { MapLayer } from '../../world/map/MapLayer'
import { hunt } from './hunt'

/** Ms until the player reacts to a mark, and the maximum number of cells that he runs from it. */
const REACTION = 500
const MAX_STEPS = 9
/** Maximum distance in cells from the centre of a fight that the player keeps if he can. */
const FIGHT_RADIUS = 8

const marks = (): Trap[] =>
  CritterManager.instance.critterArr.filter(({ type }) => type === CritterType.TRAP) as Trap[]

/** Whether there is a mark to avoid. */
export const hasMarks = (): boolean => marks().some(({ isThreat }) => isThreat)

/** Returns a check for cells. It collects the marks only once, for many cells; without those under `except`. */
function makeMarkCheck(except?: Readonly<Point>): (cell: Readonly<Point>) => boolean {
  const all = marks().filter(mark => !except || !mark.threatens(except.x, except.y, REACTION))
  return ({ x, y }) => all.some(mark => mark.threatens(x, y, REACTION))
}
/** Whether an enemy is about to strike on a cell. */
export const isMarked = (cell: Readonly<Point>): boolean => makeMarkCheck()(cell)

/** The enemy of the current fight, and the cell where it began. Enemies give up far from there. */
const lastFight = { with: '', at: { x: 0, y: 0 } }
function fightCentre(): Readonly<Point> {
  const foe = CritterManager.instance.getCritterBase(GameAPI.me.targetId ?? '')
  if (foe && lastFight.with !== foe.id) Object.assign(lastFight, { with: foe.id, at: foe.getLogicPos() })
  return hunt.prey ?? lastFight.at
}

/** Takes a step towards the nearest safe cell. Returns false if the player is safe, or if there is no such cell. */
export function stepAside(self: Character): boolean {
  // on a walk he prefers cells near its end
  const centre = (self.mAutoMove && self.autoMoveTarget) || fightCentre()
  const isDangerous = makeMarkCheck()
  const position = self.getLogicPos()
  if (!isDangerous(position) || !self.canMove()) return false
  const distanceToCentre = (cell: Point) => CritterUtils.stepsBetween(cell, centre)
  const cells = Array.from(Array(MAX_STEPS).keys(), far =>
    CritterUtils.g_cell_step
      .map((_, dir) => CritterUtils.getOffsetPosByDir(position, dir, far + 1))
      .sort((a, b) => distanceToCentre(a) - distanceToCentre(b)),
  ).flat()
  const isFree = (cell: Point) => !MapLayer.instance?.getLogicBlock(cell.x, cell.y) && !isDangerous(cell)
  const isNear = (cell: Point) => distanceToCentre(cell) <= Math.max(FIGHT_RADIUS, distanceToCentre(position))
  const isFar = (cell: Point) => !isNear(cell)
  // he has to cross the mark under him, but better no other one, which may be hit before he is through
  const isOtherMark = makeMarkCheck(position)
  const isClear = (cell: Point) => {
    const dir = CritterUtils.getLogicPosDir(position.x, position.y, cell.x, cell.y)
    const steps = Array.from(Array(CritterUtils.stepsBetween(position, cell)).keys())
    return !steps.some(far => isOtherMark(CritterUtils.getOffsetPosByDir(position, dir, far)))
  }
  for (const cell of [
    ...cells.filter(isNear).filter(isClear),
    ...cells.filter(isNear),
    ...cells.filter(isFar),
  ])
    if (isFree(cell) && self.autoMoveOneStep(cell.x, cell.y)) return true
  return false
}

/** Whether the next step of the way to a cell ends where an enemy is about to strike. */
export function leadsOntoMark(self: Character, { x, y }: Readonly<Point>): boolean {
  // spares the search for a way in most fights
  if (!hasMarks()) return false
  const position = self.getLogicPos()
  const path = AStar.instance
  path.findPath(position.x, position.y, x, y)
  const dir = path.getNextStep()
  const steps = path.watchNextStep() === dir ? 2 : 1
  path.clearPath()
  return dir >= 0 && isMarked(CritterUtils.getOffsetPosByDir(position, dir, steps))
}

/**
 * Maximum ms for which marks hold up a walk if they follow each other with less than `BREAK` ms between them. After that
 * the figure walks on regardless, or it might never arrive.
 */
const PATIENCE = 10_000
const BREAK = 2_000
/** The client's times at which marks began to hold up the walk, and last did so. */
const wait = { since: 0, last: 0 }

/** Whether marks hold up a walk whose next step leads in a direction: they are on the figure's way, or under it. */
export function holdUp(self: Character, dir: DIR): boolean {
  const cells = [0, 1, 2].map(far => CritterUtils.getOffsetPosByDir(self.getLogicPos(), dir, far))
  if (!cells.some(makeMarkCheck())) return false
  const now = ServerTimeUtils.clientTime
  if (now - wait.last > BREAK) wait.since = now
  wait.last = now
  return now - wait.since < PATIENCE
}
