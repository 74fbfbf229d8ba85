import { ActionType, DIR } from './CritterConst'

const pool: ActionData[] = []

/** One thing for an entity to do. Every step takes a record and gives it back, so they are used over and over. */
export class ActionData {
  type = ActionType.Stand
  dir = DIR.DIR_DOWN
  /** The cell to which a move leads. */
  ptx = 0
  pty = 0
  /** Milliseconds; 0 leaves it to the kind of action. */
  time = 0
  startFrame = 0
  /** Where the frames end, not shown any more; 0 for the first frame only, -1 for all. */
  endFrame = -1
  /** A dash: twice as fast, with afterimages. */
  isChong = false
  /** Pushed or pulled: the entity slides in its pose. */
  isJiTui = false
  /** The walk of a summoned creature. */
  isZhaohuan = false
  #free = false

  static create(): ActionData {
    const action = pool.pop()
    if (!action) return new ActionData()
    action.#free = false
    return action
  }

  /** Gives the record back; it must not be touched again. */
  free(): void {
    if (this.#free) throw new Error('an action was given back twice')
    this.type = ActionType.Stand
    this.dir = DIR.DIR_DOWN
    this.ptx = this.pty = this.time = this.startFrame = 0
    this.endFrame = -1
    this.isChong = this.isJiTui = this.isZhaohuan = false
    this.#free = true
    pool.push(this)
  }
}
