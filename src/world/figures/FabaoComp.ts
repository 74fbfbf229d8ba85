import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Component } from '../../engine/Component'

/** Seconds for a full movement from one side to the other and back. */
const TURN = 10
/** The angle from the middle of the back to each side, in radians: it ends a little in front of the figure. */
const ASIDE = 1.95
/** Half the width of the floating object, which stays outside of the oval. */
const ROOM = 16
/** How many pixels it moves up and down, and how often per turn. */
const BOB = 5
const BOBS = 4
/**
 * Seconds between two checks whether the object is in front of the figure. All objects are checked in the same frames,
 * because each change makes their layer be drawn again. A late change isn't visible, since it happens beside the
 * figure.
 */
const BEAT = 0.25

/**
 * Makes its node float around a figure: for a while on one side, then behind its back to the other. It never covers the
 * face. A larger object floats farther out.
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

  /**
   * Starts on an oval of this size. `front` and `back` are the depths on both sides of the figure, `share` the start.
   */
  startRun(
    width: number,
    height: number,
    center: { x: number; y: number },
    front: number,
    back: number,
    share = 0,
  ) {
    // an object that floats already continues from where it is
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
      // an object nearer to the viewer is lower on the screen
      this.#center.y - (depth * this.#height * node.scale) / 4 + BOB * Math.sin(turn * BOBS),
    )
    const check = Math.floor(this.#passed / BEAT)
    if (check === this.#beat) return
    this.#beat = check
    const zIndex = depth >= 0 ? this.#front : this.#back
    if (zIndex === node.zIndex) return
    node.zIndex = zIndex
    node.parent?.sortChildren()
  }
}
