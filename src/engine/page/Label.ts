import { shadeOf } from './shade'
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
    if (this.node.children.length) this.#write(text)
    else this.el.textContent = text
  }

  /** A red dot or an effect may stand on it, and stays. */
  #write(text: string): void {
    // a browser that translates the page puts an element in the text's place
    const own = [...this.el.childNodes].find(child => child instanceof Text || child.nodeName === 'FONT')
    // always a new one: a translation that is still on its way would be put in the place of the one it was made for
    if (own) own.replaceWith(text)
    else this.el.prepend(text)
  }

  /** A colour of the page, or none for that of the theme. */
  set color(value: string) {
    this.el.style.color = shadeOf(value)
  }

  set size(pixels: number) {
    this.el.style.fontSize = `${pixels}px`
  }
}
