import type { Label } from '../../../engine/page/Label'
import { Tween, tween } from '../../../engine/tween'

/** Seconds in which a number reaches its new value. */
const SECONDS = 0.7
/** Seconds in which it grows at the beginning, and shrinks again at the end. */
const GROWTH = 0.15

/** A number that counts up or down to its new value, and grows meanwhile, so that the player notices the change. */
export class CountUp {
  #shown = Number.NaN

  constructor(
    readonly label: Label,
    readonly write: (value: number) => string = String,
  ) {}

  /** Whether the label still exists. Otherwise the animation ends. */
  get isValid(): boolean {
    return this.label.isValid
  }
  get shown(): number {
    return this.#shown
  }
  set shown(value: number) {
    this.#shown = value
    this.label.text = this.write(Math.round(value))
  }

  show(value: number): void {
    Tween.stopAllByTarget(this)
    // values from before the screen was visible aren't animated
    if (Number.isNaN(this.#shown) || !this.label.node.running) {
      this.shown = value
      return
    }
    if (value === this.#shown) return
    tween<{ shown: number; isValid: boolean }>(this).to(SECONDS, { shown: value }, 'quadOut').start()
    const { node } = this.label
    Tween.stopAllByTarget(node)
    tween(node)
      .to(GROWTH, { scale: 1.25 })
      .delay(SECONDS - 2 * GROWTH)
      .to(GROWTH, { scale: 1 })
      .start()
  }
}
