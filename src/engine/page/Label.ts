import { readableColor } from './shade'
import { Widget } from './Widget'

/** A plain text. */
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

  /** Replaces the text but keeps the element's children, such as a red dot or an effect. */
  #write(text: string): void {
    // browsers that translate the page replace the text by an element
    const oldText = [...this.el.childNodes].find(child => child instanceof Text || child.nodeName === 'FONT')
    // always inserts a new text node: a translation that is still being made would replace the old one
    if (oldText) oldText.replaceWith(text)
    else this.el.prepend(text)
  }

  /** A colour in the form of the page's styles. An empty text means the colour of the theme. */
  set color(value: string) {
    this.el.style.color = readableColor(value)
  }

  set size(pixels: number) {
    this.el.style.fontSize = `${pixels}px`
  }
}
