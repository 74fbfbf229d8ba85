import { Widget } from './Widget'

export class Label extends Widget {
  #text: string | null = null

  get text(): string {
    this.#text ??= this.el.textContent ?? ''
    return this.#text
  }
  set text(value: string | number) {
    const text = String(value)
    if (text === this.#text) return
    this.#text = text
    this.el.textContent = text
  }

  /** A colour of the page, or none for that of the theme. */
  set color(value: string) {
    this.el.style.color = value
  }

  set size(pixels: number) {
    this.el.style.fontSize = `${pixels}px`
  }
}
