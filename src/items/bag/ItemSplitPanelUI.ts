import NumberStepComp from '../../ui/costs/NumberStepComp'
import { itemSplit } from '../things/moveItems'
import type { Item } from '../things/stock'
import { StackPanel } from './StackPanel'

/** Asks how many items of a stack are split off. */
export default class ItemSplitPanel extends StackPanel {
  readonly count = this.part('count', NumberStepComp)
  readonly btnCancel = this.button('btnCancel', () => this.closeSelf())
  readonly btnSure = this.button('btnSure', () => this.#split())

  // at least one item stays in the old stack
  protected override begin({ count }: Item): void {
    this.count.init(count - 1)
  }
  protected override followStack({ count }: Item): void {
    if (count > 1) this.count.max = count - 1
    else this.closeSelf()
  }
  #split(): void {
    const { stack } = this
    if (stack) itemSplit(stack, this.count.value)
    this.closeSelf()
  }
}
