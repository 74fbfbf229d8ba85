import { Progress } from '../../engine/page/Progress'
import { widget } from '../../engine/page/View'
import { Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'

/** A bar that fills at once or within half a second: `<div class="bar">`. */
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
    const to = Math.min(1, Math.max(0, value || 0))
    Tween.stopAllByTarget(this)
    if (this.showAni) {
      tween<{ shown: number }>(this)
        .to(0.5, { shown: to })
        .call(() => this.completeCall?.())
        .start()
    } else {
      this.#bar.value = to
      this.completeCall?.()
    }
  }

  /** What the bar shows on its way to a value. */
  get shown(): number {
    return this.#bar.value
  }
  set shown(value: number) {
    this.#bar.value = value
    this.UpdateCall?.()
  }
}
