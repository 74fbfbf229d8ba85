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

/** The way around the figure. */
interface Oval {
  /** In pixels. */
  width: number
  /** Twice the height that the oval has on the screen, in pixels. */
  height: number
  /** The depth of the object while it is in front of the figure. */
  front: number
  /** The depth of the object while it is behind the figure. */
  back: number
}

/**
 * Makes its node float around a figure: for a while on one side, then behind its back to the other. It never covers the
 * face. A larger object floats farther out.
 */
export class FabaoComp extends Component {
  static override readonly className: string = 'FabaoComp'

  #width = 0
  #height = 0
  #front = 0
  #back = 0
  #passed = 0
  #beat = -1

  /** Starts to float on an oval. */
  startRun({ width, height, front, back }: Oval): void {
    // an object that floats already continues from where it is
    if (!this.#width) {
      // at one side of the figure
      const begin = TURN / 4
      this.#passed = begin - (begin % BEAT) + ((ServerTimeUtils.clientRealTime / 1000) % BEAT)
    }
    this.#width = width
    this.#height = height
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
    // the curve is flat near its ends, so that the object stays at the sides for a while
    const angle = ASIDE * side * (1.5 - 0.5 * side * side)
    const { node } = this
    const depth = -Math.cos(angle)
    node.setPosition(
      Math.sin(angle) * (this.#width / 2 + ROOM) * node.scale,
      // an object nearer to the viewer is lower on the screen
      (-depth * this.#height * node.scale) / 4 + BOB * Math.sin(turn * BOBS),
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
