import { Widget } from './Widget'

/** `<input type="range" class="slider" min="0" max="100">` */
export class Slider extends Widget {
  #input: HTMLInputElement

  constructor(node: ConstructorParameters<typeof Widget>[0]) {
    super(node)
    if (!(this.el instanceof HTMLInputElement)) throw new Error(`${node.path} is no slider`)
    this.#input = this.el
    this.#input.addEventListener('input', () => this.#fill())
    this.#fill()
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

  /** While the player drags; `onDone` when the thumb is let go. */
  onChange(handler: (value: number) => void): void {
    this.#input.addEventListener('input', () => handler(this.value))
  }
  onDone(handler: (value: number) => void): void {
    this.#input.addEventListener('change', () => handler(this.value))
  }

  #fill(): void {
    const min = Number(this.#input.min || 0)
    const max = Number(this.#input.max || 100)
    this.style('--v', max > min ? (this.value - min) / (max - min) : 0)
  }
}
