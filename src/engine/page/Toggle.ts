import { onTouch } from '../touch'
import { Widget } from './Widget'

/** On its parent node: the toggles below exclude each other. */
export class ToggleGroup extends Widget {
  /** A click on the one that is on turns it off. */
  allowNone = false
  /** Clicks change nothing by themselves: the owner of the group decides. */
  isOwned = false

  get toggles(): Toggle[] {
    return this.node.children.flatMap(n => n.getComponent(Toggle) ?? [])
  }
}

/** A box, switch or tab that is on or off: the class "on" shows it. */
export class Toggle extends Widget {
  #handlers: ((on: boolean) => void)[] = []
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
  set isChecked(on: boolean) {
    if (on === this.#on) return
    this.#on = on
    this.mark('on', on)
    this.el.setAttribute('aria-pressed', String(on))
    if (on) for (const other of this.#group?.toggles ?? []) if (other !== this) other.isChecked = false
  }

  get interactable(): boolean {
    return !this.el.matches(':disabled, .off')
  }
  set interactable(on: boolean) {
    if (this.el instanceof HTMLButtonElement) this.el.disabled = !on
    else this.mark('off', !on)
  }

  /** Called for the player's clicks, not for what code sets. */
  onChange(handler: (on: boolean) => void): void {
    this.#handlers.push(handler)
  }

  /** What a click of the player does. */
  flip(): void {
    const group = this.#group
    if (!this.interactable || group?.isOwned || (this.#on && group && !group.allowNone)) return
    this.isChecked = !this.#on
    for (const handler of this.#handlers) handler(this.#on)
  }
}
