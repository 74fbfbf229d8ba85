import { Component } from './Component'
import type { Frame } from './frames'
import type { Sheet, TextStyle, Tint } from './Skin'

/**
 * Shows a text, a picture or a box on its node. It remembers what it shows, because a pooled node may have no screen
 * yet, and may later appear on the map or in a window.
 */
export class Drawn extends Component {
  static override readonly className: string = 'Drawn'

  #show = (): void => {}
  #look: Tint | null = null

  showText(text: string, style: TextStyle): void {
    this.#set(() => this.node.skin?.showText(text, style))
  }
  showFrame(sheet: Sheet | null, frame: Frame | null = null): void {
    this.#set(() => this.node.skin?.showFrame(sheet, frame))
  }
  /** Shows a box of the node's size. */
  showBox(color: string): void {
    this.#set(() => this.node.skin?.showBox(color))
  }
  tint(look: Tint): void {
    this.#look = look
    this.node.skin?.tint(look)
  }

  #set(show: () => void): void {
    this.#show = show
    show()
  }

  /** Called when the node has appeared on a screen. */
  redraw(): void {
    this.#show()
    if (this.#look) this.node.skin?.tint(this.#look)
  }
}
