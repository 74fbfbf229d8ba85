import { Component } from '../Component'
import type { Node } from '../Node'
import { elementOf, mark } from './PageSkin'

/** Base class of the page's components, such as labels, buttons and lists. */
export abstract class Widget extends Component {
  protected readonly el: HTMLElement

  constructor(node: Node) {
    super(node)
    this.el = elementOf(node)
  }

  /** Adds or removes a class of the theme, such as "on", "q5" or "red". */
  mark(name: string, on = true): void {
    mark(this.node, name, on)
  }

  /** Sets a CSS variable that the part's styles use, such as `--i`. */
  style(name: `--${string}`, value: string | number): void {
    this.el.style.setProperty(name, String(value))
  }
}
