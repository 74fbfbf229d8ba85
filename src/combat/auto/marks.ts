// Ground that an enemy has marked for a blow. Whoever fights by himself keeps off it as a careful player would.
import type { Character } from '../../world/figures/Character'
import { CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { CritterUtils, type Point } from '../../world/figures/CritterUtils'
import type { Trap } from '../../world/figures/Trap'
import { MapLayer } from '../../world/map/MapLayer'

/** So many ms it takes to see a mark, and so many cells one runs from it. */
const REACTION = 500
const FARTHEST = 9

const marks = (): Trap[] =>
  CritterManager.instance.critterArr.filter(({ type }) => type === CritterType.TRAP) as Trap[]

/** There is something to run from. */
export const hasMarks = (): boolean => marks().some(({ isThreat }) => isThreat)

function marked(): (cell: Readonly<Point>) => boolean {
  const all = marks()
  return ({ x, y }) => all.some(mark => mark.threatens(x, y, REACTION))
}
export const isMarked = (cell: Readonly<Point>): boolean => marked()(cell)

/** Takes a step towards the nearest ground that is safe; false for whoever stands there, or finds none. */
export function stepAside(self: Character): boolean {
  const isIn = marked()
  const at = self.getLogicPos()
  if (!isIn(at) || !self.canMove()) return false
  for (let far = 1; far <= FARTHEST; far++)
    for (let dir = 0; dir < 8; dir++) {
      const cell = CritterUtils.getOffsetPosByDir(at, dir, far)
      const isFree = !MapLayer.instance?.getLogicBlock(cell.x, cell.y) && !isIn(cell)
      if (isFree && self.autoMoveOneStep(cell.x, cell.y)) return true
    }
  return false
}
