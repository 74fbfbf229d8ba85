import { Label } from './Label'
import { Widget } from './Widget'

/** `<div class="bar"><b data-node="label"></b></div>`, filled from 0 to 1. */
export class Progress extends Widget {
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

  /** The share of `all`, with both numbers in the label where there is one. */
  show(part: number, all: number): void {
    this.value = all > 0 ? part / all : 0
    this.text = `${part}/${all}`
  }

  set text(value: string) {
    const node = this.node.find('label')
    if (node) (node.getComponent(Label) ?? node.addComponent(Label)).text = value
  }
}
