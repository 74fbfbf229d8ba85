import { Label } from './Label'
import { Widget } from './Widget'

/** A progress bar from 0 to 1: `<div class="bar"><b data-node="label"></b></div>`. */
export class Progress extends Widget {
  /** -1 until a value is set, so that even 0 is written to the element then. */
  #value = -1

  get value(): number {
    return Math.max(0, this.#value)
  }
  set value(value: number) {
    const v = Math.min(1, Math.max(0, value || 0))
    if (v === this.#value) return
    this.#value = v
    this.style('--v', v)
  }

  /** Shows `part` of `all`. If the bar has a label, it contains both numbers. */
  show(part: number, all: number): void {
    this.value = all > 0 ? part / all : 0
    this.text = `${part}/${all}`
  }

  set text(value: string) {
    const node = this.node.find('label')
    if (node) (node.getComponent(Label) ?? node.addComponent(Label)).text = value
  }
}
