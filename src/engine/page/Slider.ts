import type { Node } from '../Node'
import { onTouch, type Touch } from '../touch'
import { stage } from './stage'
import { Widget } from './Widget'

/** The width of the slider's thumb in the theme. */
const THUMB_WIDTH = 38

/** A slider: `<input type="range" class="slider" min="0" max="100">`. */
export class Slider extends Widget {
  #input: HTMLInputElement

  constructor(node: Node) {
    super(node)
    if (!(this.el instanceof HTMLInputElement)) throw new Error(`${node.path} isn't a slider`)
    this.#input = this.el
    this.#input.addEventListener('input', () => this.#fill())
    this.#fill()
    // on a turned stage, browsers don't recognise that a finger moves along the slider
    this.own(onTouch(node, 'touch-move', touch => stage.turned && touch.moved && this.#moveThumb(touch)))
  }

  get value(): number {
    return this.#input.valueAsNumber
  }
  set value(value: number) {
    this.#input.valueAsNumber = value
    this.#fill()
  }

  set interactable(on: boolean) {
    this.#input.disabled = !on
  }

  /** Called with each change while the player drags the thumb. */
  onChange(handler: (value: number) => void): void {
    this.#input.addEventListener('input', () => handler(this.value))
  }

  get #range(): { min: number; max: number } {
    return { min: Number(this.#input.min || 0), max: Number(this.#input.max || 100) }
  }

  #moveThumb({ x, y }: Touch): void {
    if (this.#input.disabled) return
    const { min, max } = this.#range
    // the node's x is measured from the middle of the slider
    const share = this.node.fromScreen(x, y).x / (this.node.measure().width - THUMB_WIDTH) + 0.5
    this.#input.valueAsNumber = min + share * (max - min)
    this.#input.dispatchEvent(new Event('input'))
  }

  /** Shows how much of the slider is filled. */
  #fill(): void {
    const { min, max } = this.#range
    this.style('--v', max > min ? (this.value - min) / (max - min) : 0)
  }
}
