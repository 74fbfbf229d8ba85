import { pointer } from '../../engine/touch'
import { ComponentBase } from '../panels/UIBase'

/**
 * A button with the current choice; a click on it shows or hides the others, a touch elsewhere hides them.
 * `<div class="drop" data-node="level"><button class="btn jade" data-node="btn"></button>
 * <div class="tip list" data-node="list">...</div></div>`; with the class "up" the list opens upward.
 */
export class DropDown extends ComponentBase {
  static override readonly className: string = 'DropDown'

  readonly btn = this.button('btn', () => this.#click())
  readonly #list = this.child('list')
  /** Fills the list before it shows. */
  onOpen: (() => void) | null = null

  override onLoad(): void {
    this.isOpen = false
    this.own(pointer.onDown(touch => touch.isOn(this.node) || this.close()))
    this.own(this.#list.on('escape', () => this.close()))
  }

  get isOpen(): boolean {
    return this.#list.running
  }
  set isOpen(on: boolean) {
    this.#list.active = on
  }
  close(): void {
    this.isOpen = false
  }

  #click(): void {
    const opens = !this.isOpen
    if (opens) this.onOpen?.()
    this.isOpen = opens
  }
}
