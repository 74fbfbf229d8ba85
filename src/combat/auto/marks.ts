// Ground that an enemy has marked for a blow. The automatic fight keeps off it as a careful player would.
import { GameAPI } from '../../core/GameAPI'
import type { Character } from '../../world/figures/Character'
import { CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { CritterUtils, type Point } from '../../world/figures/CritterUtils'
import type { Trap } from '../../world/figures/Trap'
import { MapLayer } from '../../world/map/MapLayer'
import { hunt } from './hunt'

/** Ms that it takes to see a mark, and the most cells that one runs from it. */
const REACTION = 500
const FARTHEST = 9
/** Within this many cells of the place of a fight one stays in it. */
const GROUND = 8

const marks = (): Trap[] =>
  CritterManager.instance.critterArr.filter(({ type }) => type === CritterType.TRAP) as Trap[]

/** There is something to run from. */
export const hasMarks = (): boolean => marks().some(({ isThreat }) => isThreat)

function marked(): (cell: Readonly<Point>) => boolean {
  const all = marks()
  return ({ x, y }) => all.some(mark => mark.threatens(x, y, REACTION))
}
export const isMarked = (cell: Readonly<Point>): boolean => marked()(cell)

/** Where the fight with the current enemy began: enemies give up far from there. */
const fight = { with: '', at: { x: 0, y: 0 } }
function middle(): Readonly<Point> {
  const foe = CritterManager.instance.getCritterBase(GameAPI.me.targetId ?? '')
  if (foe && fight.with !== foe.id) Object.assign(fight, { with: foe.id, at: foe.getLogicPos() })
  return hunt.prey ?? fight.at
}

/** Takes a step towards the nearest safe ground; false when already safe, or without any. */
export function stepAside(self: Character): boolean {
  const home = middle()
  const isIn = marked()
  const at = self.getLogicPos()
  if (!isIn(at) || !self.canMove()) return false
  const away = ({ x, y }: Point) => Math.max(Math.abs(x - home.x), Math.abs(y - home.y))
  const cells = Array.from({ length: FARTHEST }, (_, far) =>
    CritterUtils.g_cell_step
      .map((_, dir) => CritterUtils.getOffsetPosByDir(at, dir, far + 1))
      .sort((a, b) => away(a) - away(b)),
  ).flat()
  const isFree = (cell: Point) => !MapLayer.instance?.getLogicBlock(cell.x, cell.y) && !isIn(cell)
  const isNear = (cell: Point) => away(cell) <= Math.max(GROUND, away(at))
  for (const cell of [...cells.filter(isNear), ...cells.filter(cell => !isNear(cell))])
    if (isFree(cell) && self.autoMoveOneStep(cell.x, cell.y)) return true
  return false
}
