import { COST_MONEY_TYPE } from '../../config/enums'
import { ComponentBase } from '../panels/UIBase'
import GoodsCostComp, { type Cost } from './GoodsCostComp'
import ItemCostComp, { type ItemCostOptions } from './ItemCostComp'
import MoneyCostComp from './MoneyCostComp'

const isMoney = ([id]: Cost): boolean => Number(id) in COST_MONEY_TYPE

/** A row with all costs of something. Money is given by its kind (`COST_MONEY_TYPE`), items by their id. */
export default class CostBoxComp extends ComponentBase {
  static override readonly className: string = 'CostBoxComp'

  readonly item0 = this.part('item0', ItemCostComp)
  readonly item1 = this.part('item1', ItemCostComp)
  readonly item2 = this.part('item2', ItemCostComp)
  /** Shows the items if there are more than three. */
  readonly goods = this.part('goods', GoodsCostComp)
  readonly money0 = this.part('money0', MoneyCostComp)
  readonly money1 = this.part('money1', MoneyCostComp)
  readonly money2 = this.part('money2', MoneyCostComp)
  readonly money3 = this.part('money3', MoneyCostComp)

  /** Shows the costs. The options are for the items. */
  init(needItems?: readonly Cost[] | null, options?: ItemCostOptions): void {
    const costs = needItems ?? []
    const items = costs.filter(cost => !isMoney(cost))
    const money = costs.filter(isMoney)
    const rows = [this.item0, this.item1, this.item2]
    const isMany = items.length > rows.length
    this.goods.node.active = isMany
    this.goods.init(isMany ? items : null)
    for (const [i, row] of rows.entries()) {
      const cost = isMany ? undefined : items[i]
      row.node.active = cost !== undefined
      if (!cost) continue
      const [itemId, count] = cost
      row.init(itemId, count, options)
    }
    for (const [i, row] of [this.money0, this.money1, this.money2, this.money3].entries()) {
      const cost = money[i]
      row.node.active = cost !== undefined
      if (!cost) continue
      const [kind, amount] = cost
      row.init(amount, Number(kind))
    }
  }
}
