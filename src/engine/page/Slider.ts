import { onTouch, type Touch } from '../touch'
import { stage } from './stage'
import { Widget } from './Widget'

/** How wide the theme draws the thumb. */
const THUMB = 38

/** `<input type="range" class="slider" min="0" max="100">` */
export class Slider extends Widget {
  #input: HTMLInputElement

  constructor(node: ConstructorParameters<typeof Widget>[0]) {
    super(node)
    if (!(this.el instanceof HTMLInputElement)) throw new Error(`${node.path} is no slider`)
    this.#input = this.el
    this.#input.addEventListener('input', () => this.#fill())
    this.#fill()
    // browsers take a finger that goes along a slider which is turned for one that goes across
    this.own(onTouch(node, 'touch-move', touch => stage.turned && touch.moved && this.#follow(touch)))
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

  setRange(min: number, max: number, step = 1): void {
    const { value } = this
    Object.assign(this.#input, { min, max, step })
    this.value = value
  }

  /** While the player drags. */
  onChange(handler: (value: number) => void): void {
    this.#input.addEventListener('input', () => handler(this.value))
  }

  get #ends(): { min: number; max: number } {
    return { min: Number(this.#input.min || 0), max: Number(this.#input.max || 100) }
  }

  #follow({ x, y }: Touch): void {
    if (this.#input.disabled) return
    const { min, max } = this.#ends
    const part = this.node.fromScreen(x, y).x / (this.node.measure().width - THUMB) + 0.5
    this.#input.valueAsNumber = min + part * (max - min)
    this.#input.dispatchEvent(new Event('input'))
  }

  #fill(): void {
    const { min, max } = this.#ends
    this.style('--v', max > min ? (this.value - min) / (max - min) : 0)
  }
}
