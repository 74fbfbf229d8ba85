import { Component } from '../../engine/Component'
import { CritterUtils } from './CritterUtils'

/** Measures the time of an entity's action, and calculates the positions of a move. Its owner moves the node. */
export class ActionComp extends Component {
  static override readonly className: string = 'ActionComp'

  /** Receives the new position of a move in pixels, each frame. */
  onMoveUpdate: ((px: number, py: number) => void) | null = null
  /** Receives the cell where a move has ended, or -1, -1 if the action was no move. */
  onActionEnd: ((x: number, y: number) => void) | null = null

  #isRunning = false
  #isMoving = false
  #time = 0
  #passed = 0
  readonly #from = { x: 0, y: 0 }
  #to = { x: 0, y: 0 }
  readonly #cell = { x: -1, y: -1 }
  #isDashing = false
  #isSliding = false

  /** Whether the current move is a dash. */
  get isChong(): boolean {
    return this.#isDashing
  }

  /** The cell to which the entity is being pushed or pulled. */
  get slidesTo(): Readonly<{ x: number; y: number }> | null {
    return this.#isSliding ? this.#cell : null
  }

  /** Moves in a straight line to a cell. `isChong` is a dash, `isJiTui` a push or pull. */
  move2CellPos(ms: number, x: number, y: number, isChong = false, isJiTui = false): void {
    this.#begin(ms, x, y)
    this.#isSliding = isJiTui
    this.#isMoving = true
    this.#isDashing = isChong
    this.#from.x = this.node.x
    this.#from.y = this.node.y
    this.#to = CritterUtils.logicPos2PixesPos(x, y)
  }

  playAction(ms: number): void {
    this.#begin(ms, -1, -1)
  }

  #begin(ms: number, x: number, y: number): void {
    this.stopMove()
    this.#isRunning = true
    this.#time = ms
    this.#passed = 0
    this.#cell.x = x
    this.#cell.y = y
  }

  stopMove(): void {
    this.#isRunning = this.#isMoving = this.#isDashing = this.#isSliding = false
  }

  onFrame(dt: number): void {
    if (!this.#isRunning) return
    this.#passed += dt * 1000
    const left = this.#passed - this.#time
    if (this.#isMoving) this.#move()
    // the owner may have stopped a move that met an obstacle
    if (!this.#isRunning || left < 0) return
    const { x, y } = this.#cell
    this.stopMove()
    this.onActionEnd?.(x, y)
    // the next step also uses the time that was left over, or there would be a short pause after each step
    if (!this.#isRunning) return
    this.#passed = Math.min(left, this.#time)
    if (this.#isMoving) this.#move()
  }

  #move(): void {
    const share = this.#time > 0 ? Math.min(this.#passed / this.#time, 1) : 1
    const { x, y } = this.#from
    this.onMoveUpdate?.(x + (this.#to.x - x) * share, y + (this.#to.y - y) * share)
  }

  dispose(): void {
    this.stopMove()
    this.onMoveUpdate = this.onActionEnd = null
    this.destroy()
  }
}
