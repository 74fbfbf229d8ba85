import NumberStepComp from '../../ui/costs/NumberStepComp'
import { UIPanel } from '../../ui/panels/UIPanel'
import { sendDelItem } from '../things/moveItems'
import { getItemRichName } from '../things/names'
import type { Item } from '../things/stock'

/** How many of a stack shall be thrown away. */
export default class ItemDropPop extends UIPanel {
  readonly txtDesc = this.rich('txtDesc')
  readonly count = this.part('count', NumberStepComp)
  readonly btnCancel = this.button('btnCancel', () => this.closeSelf())
  readonly btnSure = this.button('btnSure', () => this.#drop())
  #item: Item | undefined

  override refresh(item?: Item): void {
    this.#item = item
    if (!item) return
    this.txtDesc.text = `${getItemRichName(item.id)}：请输入数量（1-${item.count}）`
    this.count.init(item.count)
  }
  #drop(): void {
    if (this.#item) {
      const { id, currentIndexX, currentIndexY } = this.#item
      sendDelItem(id, currentIndexX, currentIndexY, this.count.value)
    }
    this.closeSelf()
  }
}
