import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { UIPanel } from '../../ui/panels/UIPanel'
import { latest } from '../things/queries'
import type { Item } from '../things/stock'

/**
 * A window about one stack of items. The stack may grow, shrink or be moved meanwhile; when it is gone the window
 * closes.
 */
export abstract class StackPanel extends UIPanel {
  #item: Item | undefined

  /** Called when the window opens. */
  protected abstract begin(item: Item): void
  /** Called when the stack has changed. */
  protected abstract followStack(item: Item): void

  /** The stack as it is now; undefined if it is gone. */
  protected get stack(): Item | undefined {
    return this.#item && latest(this.#item)
  }

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ITEM_CHANGE, () => {
      if (this.node.running) this.draw()
    })
  }

  override refresh(item?: Item): void {
    this.#item = item
    this.#withStack(stack => this.begin(stack))
  }
  override draw(): void {
    this.#withStack(stack => this.followStack(stack))
  }
  /** Passes the stack on, or closes the window if there is none any more. */
  #withStack(show: (item: Item) => void): void {
    if (this.stack) show(this.stack)
    else this.closeSelf()
  }
}
