import { CritterUtils } from '../figures/CritterUtils'
import { MapGrid } from './MapGrid'

export interface Grid {
  getCellCols(): number
  getCellRows(): number
  getLogicBlock(x: number, y: number): boolean
}

const STRAIGHT = 10
const DIAGONAL = 14
/** Costs rise by at most two diagonal steps from one cell to the next, so this many open lists go round. */
const LISTS = 32
const NONE = -1
/** From straight back to straight on. */
const TURNS = Uint8Array.of(4, 3, 5, 2, 6, 1, 7, 0)

const STEP_X = Int8Array.from(CritterUtils.g_cell_step, s => s.x)
const STEP_Y = Int8Array.from(CritterUtils.g_cell_step, s => s.y)

/**
 * The shared path finder. It searches from the target to the start, because a target in a closed pocket then
 * costs only the pocket, and the steps come out in walking order. A diagonal step may cut one corner, but not
 * pass between two blocked cells. Nothing is allocated in a search: cells wait in lists by their estimated cost,
 * linked through two arrays.
 */
export class AStar {
  static readonly instance = new AStar()

  #grid: Grid | null = null
  #cols = 0
  #rows = 0

  /** Number of the search in which the cell was last reached; other values of the cell are old. */
  #seen = new Uint32Array(0)
  #cost = new Int32Array(0)
  /** The step that leads from the cell towards the target. */
  #step = new Uint8Array(0)
  /** The open list in which the cell waits, or `NONE` when it is done. */
  #list = new Int8Array(0)
  #next = new Int32Array(0)
  #previous = new Int32Array(0)
  readonly #heads = new Int32Array(LISTS).fill(NONE)
  #search = 0

  /** The path in walking order, of which `#at` steps are taken. */
  #path = new Uint8Array(64)
  #length = 0
  #at = 0

  /** Rereads the size of the current grid; blocks are always asked for when they matter. */
  resetMap(grid: Grid | null = MapGrid.current): void {
    this.clearPath()
    this.#grid = grid
    this.#cols = grid?.getCellCols() ?? 0
    this.#rows = grid?.getCellRows() ?? 0
    const cells = this.#cols * this.#rows
    if (cells <= this.#seen.length) return
    this.#seen = new Uint32Array(cells)
    this.#cost = new Int32Array(cells)
    this.#step = new Uint8Array(cells)
    this.#list = new Int8Array(cells)
    this.#next = new Int32Array(cells)
    this.#previous = new Int32Array(cells)
    this.#search = 0
  }

  findPath(x0: number, y0: number, x1: number, y1: number): boolean {
    this.clearPath()
    const grid = this.#grid
    if (!grid || !this.#holds(x0, y0) || !this.#holds(x1, y1)) return false
    if (x0 === x1 && y0 === y1) return true
    if (grid.getLogicBlock(x1, y1) || !this.#reach(grid, x0, y0, x1, y1)) return false
    this.#keep(x0, y0, x1, y1)
    return true
  }

  #holds(x: number, y: number): boolean {
    return x >= 0 && y >= 0 && x < this.#cols && y < this.#rows
  }

  #reach(grid: Grid, x0: number, y0: number, x1: number, y1: number): boolean {
    const cols = this.#cols
    const rows = this.#rows
    const seen = this.#seen
    const cost = this.#cost
    const steps = this.#step
    const lists = this.#list
    const next = this.#next
    const previous = this.#previous
    const heads = this.#heads
    const search = this.#startSearch()
    const goal = y0 * cols + x0
    const origin = y1 * cols + x1

    seen[origin] = search
    cost[origin] = 0
    steps[origin] = 0
    let list = estimate(x1 - x0, y1 - y0) % LISTS
    lists[origin] = list
    next[origin] = previous[origin] = NONE
    heads[list] = origin
    let waiting = 1

    while (waiting > 0) {
      const cell = heads[list] as number
      if (cell === NONE) {
        list = (list + 1) % LISTS
        continue
      }
      if (cell === goal) return true
      const after = next[cell] as number
      heads[list] = after
      if (after !== NONE) previous[after] = NONE
      lists[cell] = NONE
      waiting--

      const x = cell % cols
      const y = (cell - x) / cols
      const spent = cost[cell] as number
      // The straight way on is put in last and so comes out first: long straight legs can be run.
      const ahead = steps[cell] as number
      for (let i = 0; i < 8; i++) {
        const d = (ahead + (TURNS[i] as number)) & 7
        // walking goes from the neighbour to this cell, so the neighbour lies against the direction
        const nx = x - (STEP_X[d] as number)
        const ny = y - (STEP_Y[d] as number)
        if (nx < 0 || ny < 0 || nx >= cols || ny >= rows) continue
        const near = ny * cols + nx
        const reached = seen[near] === search
        const total = spent + (d & 1 ? DIAGONAL : STRAIGHT)
        if (reached && (lists[near] === NONE || total >= (cost[near] as number))) continue
        // where one stands may be blocked, where one steps may not
        if (!reached && near !== goal && grid.getLogicBlock(nx, ny)) continue
        if (d & 1 && grid.getLogicBlock(nx, y) && grid.getLogicBlock(x, ny)) continue

        if (reached) {
          const before = previous[near] as number
          const behind = next[near] as number
          if (before === NONE) heads[lists[near] as number] = behind
          else next[before] = behind
          if (behind !== NONE) previous[behind] = before
        } else waiting++
        seen[near] = search
        cost[near] = total
        steps[near] = d
        const into = (total + estimate(nx - x0, ny - y0)) % LISTS
        const first = heads[into] as number
        lists[near] = into
        next[near] = first
        previous[near] = NONE
        if (first !== NONE) previous[first] = near
        heads[into] = near
      }
    }
    return false
  }

  #startSearch(): number {
    this.#heads.fill(NONE)
    if (this.#search === 0xffffffff) {
      this.#seen.fill(0)
      this.#search = 0
    }
    return ++this.#search
  }

  #keep(x0: number, y0: number, x1: number, y1: number): void {
    let x = x0
    let y = y0
    while (x !== x1 || y !== y1) {
      const d = this.#step[y * this.#cols + x] as number
      if (this.#length === this.#path.length) {
        const longer = new Uint8Array(this.#length * 2)
        longer.set(this.#path)
        this.#path = longer
      }
      this.#path[this.#length++] = d
      x += STEP_X[d] as number
      y += STEP_Y[d] as number
    }
  }

  hasNextStep(): boolean {
    return this.#at < this.#length
  }
  /** The next direction, taken; -1 when none is left. */
  getNextStep(): number {
    return this.hasNextStep() ? (this.#path[this.#at++] as number) : NONE
  }
  /** What `getNextStep` will give. */
  watchNextStep(): number {
    return this.hasNextStep() ? (this.#path[this.#at] as number) : NONE
  }
  clearPath(): void {
    this.#length = this.#at = 0
  }

  /** Another number for each way that is looked for. */
  get search(): number {
    return this.#search
  }
  /** The steps that are left, the next one last. */
  getStepList(): number[] {
    return Array.from(this.#path.subarray(this.#at, this.#length)).reverse()
  }
  getLeftStepNum(): number {
    return this.#length - this.#at
  }
}

/** The cost of the way if nothing stood in it. */
function estimate(dx: number, dy: number): number {
  const x = Math.abs(dx)
  const y = Math.abs(dy)
  return STRAIGHT * (x + y) - (2 * STRAIGHT - DIAGONAL) * Math.min(x, y)
}
