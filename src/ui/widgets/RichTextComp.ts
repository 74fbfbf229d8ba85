import type { Pooled } from '../../core/PoolManager'
import type { Component } from '../../engine/Component'
import type { Node } from '../../engine/Node'
import { RichLabel } from '../../engine/page/RichLabel'
import { widget } from '../../engine/page/View'
import { ComponentBase } from '../panels/UIBase'
import { TextScaleComp } from './TextScaleComp'

/** A label for rich text. Clicks on its links call a method of the owner. */
export class RichTextComp extends ComponentBase implements Pooled {
  static override readonly className: string = 'RichTextComp'

  readonly #label = widget(this.node, RichLabel)

  setText(text: string | number, color?: string): void {
    this.#label.color = color ?? ''
    this.#label.text = text
  }
  get string(): string {
    return this.#label.text
  }
  set string(text: string) {
    this.#label.text = text
  }

  /**
   * Sets the method of `target` that clicks on links call, instead of any former one. Its name is given in a list. It
   * receives the label's node and the link's parameter.
   */
  setClickCb(target: Component | object, [handlerName]: readonly [string] = ['_onRichClick']): void {
    const methods = target as Record<string, ((node: Node, parameter: string) => void) | undefined>
    this.#label.onLink(parameter => methods[handlerName]?.(this.node, parameter))
  }

  /** Clears the label before it returns to the pool. */
  unuse(): void {
    this.setText('')
    this.#label.onLink(() => {})
  }
}

/** The pooled label. Its text may have an outline. */
export default class PooledRichText extends RichTextComp {
  readonly outlined = widget(this.node, TextScaleComp)
}
