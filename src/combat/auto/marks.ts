// Areas that an enemy has marked on the ground before he strikes there. The automatic fight leaves them in time.
import { GameAPI } from '../../core/GameAPI'
import type { Character } from '../../world/figures/Character'
import { CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { CritterUtils, type Point } from '../../world/figures/CritterUtils'
import type { Trap } from '../../world/figures/Trap'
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

/** Returns a check for cells. It collects the marks only once, for many cells. */
function makeMarkCheck(): (cell: Readonly<Point>) => boolean {
  const all = marks()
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
  const centre = fightCentre()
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
  for (const cell of [...cells.filter(isNear), ...cells.filter(isFar)])
    if (isFree(cell) && self.autoMoveOneStep(cell.x, cell.y)) return true
  return false
}
