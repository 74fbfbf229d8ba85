import { CritterUtils } from '../figures/CritterUtils'
import { MapGrid } from './MapGrid'

/** The part of the map that the search needs. */
export interface Grid {
  getCellCols(): number
  getCellRows(): number
  /** Whether nobody may enter a cell. */
  getLogicBlock(x: number, y: number): boolean
}

/** The costs of a straight and a diagonal step. */
const STRAIGHT = 10
const DIAGONAL = 14
/**
 * The number of open lists, each for the cells of one estimated cost. They are used in turn: from cell to cell the
 * estimate rises by at most two diagonal steps, which is less than this number.
 */
const LISTS = 32
const NONE = -1
/** Turns against the current direction, from straight back to straight on. */
const TURNS = Uint8Array.of(4, 3, 5, 2, 6, 1, 7, 0)

const STEP_X = Int8Array.from(CritterUtils.g_cell_step, s => s.x)
const STEP_Y = Int8Array.from(CritterUtils.g_cell_step, s => s.y)

/**
 * The shared path finder, an A* search from the target to the start. So a target in a closed room only costs a search
 * of that room, and the steps come out in walking order. A diagonal step may cut one corner, but not pass between two
 * blocked cells. A search allocates nothing: open cells are in lists by their estimated cost, linked by two arrays.
 */
export class AStar {
  static readonly instance = new AStar()

  #grid: Grid | null = null
  #cols = 0
  #rows = 0

  /** The number of the search that last reached the cell. If it isn't the current one, its other values are old. */
  #seen = new Uint32Array(0)
  #cost = new Int32Array(0)
  /** The direction of the step that leads from the cell towards the target. */
  #step = new Uint8Array(0)
  /** The open list that contains the cell, or `NONE` if the cell is finished. */
  #list = new Int8Array(0)
  #next = new Int32Array(0)
  #previous = new Int32Array(0)
  readonly #heads = new Int32Array(LISTS).fill(NONE)
  #search = 0

  /** The path in walking order, and the number of steps taken. */
  #path = new Uint8Array(64)
  #length = 0
  #taken = 0

  /** Adopts the size of the grid. Whether a cell is blocked is checked during each search. */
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

  /** Searches a path from the first cell to the second. If there is one, `getNextStep` returns its steps. */
  findPath(x0: number, y0: number, x1: number, y1: number): boolean {
    this.clearPath()
    const grid = this.#grid
    if (!grid || !this.#isOnMap(x0, y0) || !this.#isOnMap(x1, y1)) return false
    if (x0 === x1 && y0 === y1) return true
    if (grid.getLogicBlock(x1, y1) || !this.#searchFrom(grid, x0, y0, x1, y1)) return false
    this.#storePath(x0, y0, x1, y1)
    return true
  }

  /** Whether a cell is on the map. */
  #isOnMap(x: number, y: number): boolean {
    return x >= 0 && y >= 0 && x < this.#cols && y < this.#rows
  }

  /** Searches from x1, y1 to x0, y0, and notes in each reached cell the step towards x1, y1. */
  #searchFrom(grid: Grid, x0: number, y0: number, x1: number, y1: number): boolean {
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
    let openCells = 1

    while (openCells > 0) {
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
      openCells--

      const x = cell % cols
      const y = (cell - x) / cols
      const spent = cost[cell] as number
      // The cell straight ahead is added last, and so is visited first: players can run long straight parts.
      const straight = steps[cell] as number
      for (let i = 0; i < 8; i++) {
        const d = (straight + (TURNS[i] as number)) & 7
        // the steps lead towards this cell, so the neighbour is in the opposite direction
        const nx = x - (STEP_X[d] as number)
        const ny = y - (STEP_Y[d] as number)
        if (nx < 0 || ny < 0 || nx >= cols || ny >= rows) continue
        const neighbour = ny * cols + nx
        const reached = seen[neighbour] === search
        // odd directions are diagonal
        const total = spent + (d & 1 ? DIAGONAL : STRAIGHT)
        if (reached && (lists[neighbour] === NONE || total >= (cost[neighbour] as number))) continue
        // the start may be blocked, but no other cell
        if (!reached && neighbour !== goal && grid.getLogicBlock(nx, ny)) continue
        if (d & 1 && grid.getLogicBlock(nx, y) && grid.getLogicBlock(x, ny)) continue

        // moves a cell that was reached at a higher cost to another list
        if (reached) {
          const before = previous[neighbour] as number
          const behind = next[neighbour] as number
          if (before === NONE) heads[lists[neighbour] as number] = behind
          else next[before] = behind
          if (behind !== NONE) previous[behind] = before
        } else openCells++
        seen[neighbour] = search
        cost[neighbour] = total
        steps[neighbour] = d
        const into = (total + estimate(nx - x0, ny - y0)) % LISTS
        const first = heads[into] as number
        lists[neighbour] = into
        next[neighbour] = first
        previous[neighbour] = NONE
        if (first !== NONE) previous[first] = neighbour
        heads[into] = neighbour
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

  /** Stores the steps from the start to the target as the path. */
  #storePath(x0: number, y0: number, x1: number, y1: number): void {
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
    return this.#taken < this.#length
  }
  /** Takes the next step and returns its direction; -1 at the end. */
  getNextStep(): number {
    return this.hasNextStep() ? (this.#path[this.#taken++] as number) : NONE
  }
  /** The direction that `getNextStep` will return. */
  watchNextStep(): number {
    return this.hasNextStep() ? (this.#path[this.#taken] as number) : NONE
  }
  clearPath(): void {
    this.#length = this.#taken = 0
  }

  /** The number of the current search; it differs for each path. */
  get search(): number {
    return this.#search
  }
  /** The directions of the steps that are left, with the next one at the end. */
  getStepList(): number[] {
    return Array.from(this.#path.subarray(this.#taken, this.#length)).reverse()
  }
  getLeftStepNum(): number {
    return this.#length - this.#taken
  }
}

/** The lowest possible cost of a way of this length. */
function estimate(dx: number, dy: number): number {
  const x = Math.abs(dx)
  const y = Math.abs(dy)
  return STRAIGHT * (x + y) - (2 * STRAIGHT - DIAGONAL) * Math.min(x, y)
}
