import { Critter } from './Critter'
import { ActionType, type DIR } from './CritterConst'
import { CritterUtils } from './CritterUtils'

/** A straight part of a monster's way. */
interface Leg {
  dir: DIR
  steps: number
}

/** A monster. It knows its way ahead as straight parts, and continues it after interruptions. */
export class Monster extends Critter {
  static override readonly className: string = 'Monster'

  readonly #way: Leg[] = []
  #isRunning = false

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
    this.#isRunning = runs
    if (this.actionType === ActionType.Stand) this.#step()
  }

  /** A monster with a way ahead begins to walk by itself. */
  override onFrame(dt: number): void {
    if (this.#way.length > 0 && this.actionType === ActionType.Stand) this.#step()
    super.onFrame(dt)
  }

  /** Takes the next step of its way, unless other actions are waiting. */
  override doNextAction(): void {
    if (this.mActionList.length > 0 || !this.#step()) super.doNextAction()
  }

  /** Begins the next step of its way. Returns false if there is none. */
  #step(): boolean {
    const leg = this.#way[0]
    if (!leg || this.isDead()) return false
    const cells = this.#isRunning ? Math.min(2, leg.steps) : 1
    leg.steps -= cells
    if (leg.steps === 0) this.#way.shift()
    const { x, y } = CritterUtils.getOffsetPosByDir({ x: this.logicX, y: this.logicY }, leg.dir, cells)
    this.startStep(cells === 2 ? ActionType.RUN : ActionType.WALK, leg.dir, x, y)
    return true
  }
}
