import { Progress } from '../../engine/page/Progress'
import { widget } from '../../engine/page/View'
import { Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'

/** A progress bar that fills immediately, or within half a second if `showAni` is on: `<div class="bar">`. */
export class ProgressComp extends ComponentBase {
  static override readonly className: string = 'ProgressComp'

  /** Called when the bar has reached its value. */
  completeCall: (() => void) | null = null
  /** Called in each frame while the bar is filling. */
  UpdateCall: (() => void) | null = null
  /** Whether the bar moves to a new value. */
  showAni = false
  readonly #bar = widget(this.node, Progress)

  get value(): number {
    return this.#bar.value
  }
  set value(value: number) {
    const target = Math.min(1, Math.max(0, value || 0))
    Tween.stopAllByTarget(this)
    if (this.showAni) {
      tween<{ shown: number }>(this)
        .to(0.5, { shown: target })
        .call(() => this.completeCall?.())
        .start()
    } else {
      this.#bar.value = target
      this.completeCall?.()
    }
  }

  /** The value that the bar shows while it is filling. The tween changes it. */
  get shown(): number {
    return this.#bar.value
  }
  set shown(value: number) {
    this.#bar.value = value
    this.UpdateCall?.()
  }
}
