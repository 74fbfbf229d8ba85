import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Component } from '../../engine/Component'

/** Seconds from one side to the other and back. */
const TURN = 10
/** How far round it comes on each side, from the middle of the back: a little before the figure. */
const ASIDE = 1.95
/** Half of what floats, which stands beside the oval. */
const ROOM = 16
/** How far it bobs up and down, and how often in a turn. */
const BOB = 5
const BOBS = 4
/**
 * Seconds between two looks at who is in front. All floating things look in the same frames: their layer is put together
 * anew then. What comes too late isn't seen, since it happens beside the figure.
 */
const BEAT = 0.25

/**
 * Lets its node float beside a figure: a while on one side, then behind the back to the other. It never hides the
 * face. A larger one floats farther out.
 */
export class FabaoComp extends Component {
  static override readonly className: string = 'FabaoComp'

  #width = 0
  #height = 0
  #center = { x: 0, y: 0 }
  #front = 0
  #back = 0
  #passed = 0
  #beat = -1

  /** Along an oval of this size; `front` and `back` are its places among its siblings, `share` where it begins. */
  startRun(
    width: number,
    height: number,
    center: { x: number; y: number },
    front: number,
    back: number,
    share = 0,
  ) {
    // what floats already goes on from where it is
    if (!this.#width) {
      const begin = (share + 0.25) * TURN
      this.#passed = begin - (begin % BEAT) + ((ServerTimeUtils.clientRealTime / 1000) % BEAT)
    }
    this.#width = width
    this.#height = height
    this.#center = center
    this.#front = front
    this.#back = back
    this.enabled = true
  }

  stop(): void {
    this.enabled = false
  }

  override update(dt: number): void {
    if (!this.#width) return
    this.#passed = (this.#passed + dt) % TURN
    const turn = (this.#passed / TURN) * 2 * Math.PI
    const side = Math.sin(turn)
    const angle = ASIDE * side * (1.5 - 0.5 * side * side)
    const { node } = this
    const depth = -Math.cos(angle)
    node.setPosition(
      this.#center.x + Math.sin(angle) * (this.#width / 2 + ROOM) * node.scale,
      // what is nearer stands lower
      this.#center.y - (depth * this.#height * node.scale) / 4 + BOB * Math.sin(turn * BOBS),
    )
    const beat = Math.floor(this.#passed / BEAT)
    if (beat === this.#beat) return
    this.#beat = beat
    const zIndex = depth >= 0 ? this.#front : this.#back
    if (zIndex === node.zIndex) return
    node.zIndex = zIndex
    node.parent?.sortChildren()
  }
}
