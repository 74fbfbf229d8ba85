import { Progress } from '../../engine/page/Progress'
import { widget } from '../../engine/page/View'
import { Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'

/** A progress bar that fills immediately, or within half a second if `showAni` is on: `<div class="bar">`. */
export class ProgressComp extends ComponentBase {
  static override readonly className: string = 'ProgressComp'

  completeCall: (() => void) | null = null
  UpdateCall: (() => void) | null = null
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

  /** The value that the bar shows while it is filling. */
  get shown(): number {
    return this.#bar.value
  }
  set shown(value: number) {
    this.#bar.value = value
    this.UpdateCall?.()
  }
}
