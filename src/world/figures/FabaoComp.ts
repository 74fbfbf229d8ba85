import { Component } from '../../engine/Component'

/** Seconds for one turn. */
const TURN = 6
/** How far it bobs up and down, and how often in a turn. */
const BOB = 6
const BOBS = 3

/** Lets its node float round a figure, in front of it and behind it by turns. */
export class FabaoComp extends Component {
  static override readonly className: string = 'FabaoComp'

  #width = 0
  #height = 0
  #center = { x: 0, y: 0 }
  #front = 0
  #back = 0
  #passed = 0

  /** Round an oval of this size; `front` and `back` are its places among its siblings. */
  startRun(
    width: number,
    height: number,
    center: { x: number; y: number },
    front: number,
    back: number,
    share = 0,
  ) {
    this.#width = width
    this.#height = height
    this.#center = center
    this.#front = front
    this.#back = back
    this.#passed = share * TURN
    this.enabled = true
  }

  stop(): void {
    this.enabled = false
  }

  override update(dt: number): void {
    if (!this.#width) return
    this.#passed = (this.#passed + dt) % TURN
    const angle = (this.#passed / TURN) * 2 * Math.PI
    const { node } = this
    const depth = Math.sin(angle)
    node.setPosition(
      this.#center.x + (Math.cos(angle) * this.#width) / 2,
      // what is nearer stands lower
      this.#center.y - (depth * this.#height) / 4 + BOB * Math.sin(angle * BOBS),
    )
    const zIndex = depth >= 0 ? this.#front : this.#back
    if (zIndex === node.zIndex) return
    node.zIndex = zIndex
    node.parent?.sortChildren()
  }
}
