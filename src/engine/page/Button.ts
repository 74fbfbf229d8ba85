import { onTouch, type Touch } from '../touch'
import { Label } from './Label'
import { Widget } from './Widget'

/** A button: a `<button>`, or another element that is pressed like one. */
export class Button extends Widget {
  #label: Label | null = null

  onClick(handler: (touch: Touch) => void): void {
    this.own(onTouch(this.node, 'click', handler))
  }

  /** The caption: the part named "label", or the button itself. */
  get label(): Label {
    if (!this.#label) {
      const node = this.node.find('label') ?? this.node
      this.#label = node.getComponent(Label) ?? node.addComponent(Label)
    }
    return this.#label
  }
  get text(): string {
    return this.label.text
  }
  set text(value: string | number) {
    this.label.text = value
  }

  /** Whether the button can be pressed. */
  get interactable(): boolean {
    return !this.el.matches(':disabled, .off')
  }
  set interactable(on: boolean) {
    if (this.el instanceof HTMLButtonElement) this.el.disabled = !on
    else this.mark('off', !on)
  }
}
