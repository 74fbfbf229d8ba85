import NumberStepComp from '../../ui/costs/NumberStepComp'
import { UIPanel } from '../../ui/panels/UIPanel'
import { itemSplit } from '../things/moveItems'
import type { Item } from '../things/stock'

/** How many of a stack shall lie apart. */
export default class ItemSplitPanel extends UIPanel {
  readonly count = this.part('count', NumberStepComp)
  readonly btnCancel = this.button('btnCancel', () => this.closeSelf())
  readonly btnSure = this.button('btnSure', () => this.#split())
  #item: Item | undefined

  override refresh(item?: Item): void {
    this.#item = item
    this.count.init((item?.count ?? 1) - 1)
  }
  #split(): void {
    if (this.#item) {
      const { realId, currentIndexX, currentIndexY } = this.#item
      itemSplit(realId, currentIndexX, currentIndexY, this.count.value)
    }
    this.closeSelf()
  }
}
