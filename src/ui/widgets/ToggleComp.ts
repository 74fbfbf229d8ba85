import { Component } from '../../engine/Component'
import type { Node } from '../../engine/Node'
import { Toggle } from '../../engine/page/Toggle'
import { widget } from '../../engine/page/View'
import { onTouch } from '../../engine/touch'

/**
 * A check box whose caption can also be clicked:
 * `<button class="check" data-node="auto"><span data-node="label">自动购买</span></button>`.
 * `toggle.onChange` reports all clicks that change the box, and `onChange` only those on its caption.
 */
export class ToggleComp extends Component {
  static override readonly className: string = 'ToggleComp'

  readonly toggle = widget(this.node.find('toggle') ?? this.node, Toggle)
  readonly label: Node | null =
    this.node.find('label') ?? this.node.children.find(n => n.name !== 'toggle') ?? null
  /**
   * Called when a click on the caption has changed the box: with 1 if it is checked now, otherwise 0. In most cases
   * `toggle.onChange` is the better choice, since it doesn't depend on where the caption is.
   */
  onChange: ((on: number) => void) | null = null

  override onLoad(): void {
    if (this.label) this.own(onTouch(this.label, 'click', () => this.#flip()))
  }

  #flip(): void {
    const before = this.toggle.isChecked
    this.toggle.flip()
    if (this.toggle.isChecked !== before) this.onChange?.(before ? 0 : 1)
  }
}
