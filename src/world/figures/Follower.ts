import { ATT } from '../../config/ATT'
import { Critter } from './Critter'
import { ActionType } from './CritterConst'
import { CritterUtils, type Point } from './CritterUtils'

/** The lowest speed at which it runs. */
const RUNNING_SPEED = 5
/** Cells per step, whether it walks or runs. Steps of equal length keep the pace of its legs. */
const STEP_LENGTH = 2

/** A pet that follows its owner and may fetch items from the ground. It goes straight to its goal. */
export class Follower extends Critter {
  static override readonly className: string = 'Follower'

  #goal: Point | null = null

  moveToPos(x: number, y: number): void {
    this.#goal = { x, y }
    if (this.actionType === ActionType.Stand) this.#step()
  }

  override notifyStopMove(x: number, y: number): void {
    this.#goal = null
    super.notifyStopMove(x, y)
  }

  /** Takes the next step to the goal, unless other actions are waiting. */
  override doNextAction(): void {
    if (this.mActionList.length > 0 || !this.#step()) super.doNextAction()
  }

  /** Begins a step towards the goal. Returns false if there is none, or the pet has reached it. */
  #step(): boolean {
    const goal = this.#goal
    const { logicX, logicY } = this
    if (!goal || (goal.x === logicX && goal.y === logicY)) {
      this.#goal = null
      return false
    }
    const [dx, dy] = [goal.x - logicX, goal.y - logicY]
    const share = Math.min(1, STEP_LENGTH / Math.max(Math.abs(dx), Math.abs(dy)))
    const x = logicX + Math.round(dx * share)
    const y = logicY + Math.round(dy * share)
    const type =
      this._critterData.getNumber(ATT.net_speed) >= RUNNING_SPEED ? ActionType.RUN : ActionType.WALK
    this.startStep(type, CritterUtils.getLogicPosDir(logicX, logicY, goal.x, goal.y), x, y)
    return true
  }
}
