import { ActionType, DIR } from './CritterConst'

const pool: ActionData[] = []

/** An action that an entity carries out. Records are reused, since every step needs one. */
export class ActionData {
  type = ActionType.Stand
  dir = DIR.DIR_DOWN
  /** The cell where a move ends. */
  ptx = 0
  pty = 0
  /** Duration in ms; 0 for the usual one. */
  time = 0
  /** The first frame that is shown. */
  startFrame = 0
  /** The frame before which the action ends; 0 for the first frame only, -1 for all. */
  endFrame = -1
  /** Whether it is a dash, which is twice as fast and leaves afterimages. */
  isChong = false
  /** Whether the entity is pushed or pulled, and slides without moving its legs. */
  isJiTui = false
  /** Whether it is a summoned creature's step. */
  isZhaohuan = false
  #isFree = false

  static create(): ActionData {
    const action = pool.pop()
    if (!action) return new ActionData()
    action.#isFree = false
    return action
  }

  /** Returns the record for reuse; it must not be used any more. */
  free(): void {
    if (this.#isFree) throw new Error('an action was given back twice')
    this.type = ActionType.Stand
    this.dir = DIR.DIR_DOWN
    this.ptx = this.pty = this.time = this.startFrame = 0
    this.endFrame = -1
    this.isChong = this.isJiTui = this.isZhaohuan = false
    this.#isFree = true
    pool.push(this)
  }
}
