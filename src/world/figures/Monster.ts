import { Critter } from './Critter'
import { ActionType, type DIR } from './CritterConst'
import { CritterUtils } from './CritterUtils'

/** A number of cells in one direction. */
interface Leg {
  dir: DIR
  steps: number
}

/** Knows its way ahead as straight legs, and goes on with it after whatever came between. */
export class Monster extends Critter {
  static override readonly className: string = 'Monster'

  readonly #way: Leg[] = []
  #runs = false

  addWalkPath(dir: DIR, steps: number): void {
    if (steps > 0) this.#way.push({ dir, steps })
  }
  override cancleMoving(): void {
    this.#way.length = 0
  }

  doWalk(): void {
    this.#go(false)
  }
  doRun(): void {
    this.#go(true)
  }
  #go(runs: boolean): void {
    this.#runs = runs
    if (this.actionType === ActionType.Stand) this.#step()
  }

  /** One that is seen on its way sets out by itself. */
  override onFrame(dt: number): void {
    if (this.#way.length > 0 && this.actionType === ActionType.Stand) this.#step()
    super.onFrame(dt)
  }

  override doNextAction(): void {
    if (this.mActionList.length > 0 || !this.#step()) super.doNextAction()
  }

  #step(): boolean {
    const leg = this.#way[0]
    if (!leg || this.isDead()) return false
    const cells = this.#runs ? Math.min(2, leg.steps) : 1
    leg.steps -= cells
    if (leg.steps === 0) this.#way.shift()
    const { x, y } = CritterUtils.getOffsetPosByDir({ x: this.logicX, y: this.logicY }, leg.dir, cells)
    this.startStep(cells === 2 ? ActionType.RUN : ActionType.WALK, leg.dir, x, y)
    return true
  }
}
