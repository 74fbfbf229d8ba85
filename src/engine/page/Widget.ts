import { Component } from '../Component'
import type { Node } from '../Node'
import { elementOf, mark } from './PageSkin'

/** Base of the page's own parts: labels, buttons, lists. */
export abstract class Widget extends Component {
  protected readonly el: HTMLElement

  constructor(node: Node) {
    super(node)
    this.el = elementOf(node)
  }

  /** Sets or takes a class of the theme ("on", "q5", "red"). */
  mark(name: string, on = true): void {
    mark(this.node, name, on)
  }

  /** A value that the styles of the part use, such as `--i`. */
  style(name: `--${string}`, value: string | number): void {
    this.el.style.setProperty(name, String(value))
  }
}
