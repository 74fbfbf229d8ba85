import { pointer } from '../../engine/touch'
import { ComponentBase } from '../panels/UIBase'

/**
 * A button that shows the current choice and opens a list with the others. A touch outside closes the list:
 * `<div class="drop" data-node="level"><button class="btn jade" data-node="btn"></button>
 * <div class="tip list" data-node="list">...</div></div>`.
 * With the class "up" on the outer element, the list opens upwards.
 */
export class DropDown extends ComponentBase {
  static override readonly className: string = 'DropDown'

  readonly btn = this.button('btn', () => this.#click())
  readonly #list = this.child('list')
  /** Called before the list opens, to fill it. */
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
    const willOpen = !this.isOpen
    if (willOpen) this.onOpen?.()
    this.isOpen = willOpen
  }
}
