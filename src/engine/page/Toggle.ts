import { onTouch } from '../touch'
import { Widget } from './Widget'

/** Makes the toggles in a node exclude each other. A click on the active one doesn't turn it off. */
export class ToggleGroup extends Widget {
  /** Whether the owner of the group changes the toggles. Clicks then have no effect by themselves. */
  isOwned = false

  get toggles(): Toggle[] {
    return this.node.children.flatMap(n => n.getComponent(Toggle) ?? [])
  }
}

/** A check box, switch or tab. The class "on" shows that it is on. */
export class Toggle extends Widget {
  #handlers: ((isOn: boolean) => void)[] = []
  #on = this.el.classList.contains('on')

  override onLoad(): void {
    this.own(onTouch(this.node, 'click', () => this.flip()))
  }

  get #group(): ToggleGroup | null {
    return this.node.parent?.getComponent(ToggleGroup) ?? null
  }

  get isChecked(): boolean {
    return this.#on
  }
  set isChecked(isOn: boolean) {
    if (isOn === this.#on) return
    this.#on = isOn
    this.mark('on', isOn)
    this.el.setAttribute('aria-pressed', String(isOn))
    if (isOn) for (const other of this.#group?.toggles ?? []) if (other !== this) other.isChecked = false
  }

  /** Whether the player can change the toggle. */
  get interactable(): boolean {
    return !this.el.matches(':disabled, .off')
  }
  set interactable(isOn: boolean) {
    if (this.el instanceof HTMLButtonElement) this.el.disabled = !isOn
    else this.mark('off', !isOn)
  }

  /** Listens to clicks of the player. Changes by code aren't reported. */
  onChange(handler: (isOn: boolean) => void): void {
    this.#handlers.push(handler)
  }

  /** Handles a click of the player. */
  flip(): void {
    const group = this.#group
    if (!this.interactable || group?.isOwned || (this.#on && group)) return
    this.isChecked = !this.#on
    for (const handler of this.#handlers) handler(this.#on)
  }
}
