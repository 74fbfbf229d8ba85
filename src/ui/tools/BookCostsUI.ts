import AttrTwoComp from '../costs/AttrTwoComp'
import AttrUpIconComp from '../costs/AttrUpIconComp'
import CostSingleComp from '../costs/CostSingleComp'
import { costText, outlined } from '../costs/costText'
import GoodsCostComp from '../costs/GoodsCostComp'
import ItemCostComp from '../costs/ItemCostComp'
import MoneyCostComp from '../costs/MoneyCostComp'
import NumberStepComp from '../costs/NumberStepComp'
import { UIBase } from '../panels/UIBase'
import PageNumComp from '../widgets/PageNumComp'

/** Sample attributes of two levels. */
const now = [
  { name: '攻击', value: '120-185' },
  { name: '防御', value: '66' },
  { name: '切割伤害', value: '300', sysColor: '#ff9600' },
]
const next = [
  { name: '攻击', value: '150-230', change: '45' },
  { name: '防御', value: '80', change: '14' },
  { name: '切割伤害', value: '300', sysColor: '#ff9600' },
]

/** The price of the samples. */
const PRICE = 5

/** The page of the widget book with components for costs and attributes. */
export default class BookCosts extends UIBase {
  readonly enough = this.part('enough', ItemCostComp)
  readonly lacking = this.part('lacking', ItemCostComp)
  readonly money = this.part('money', MoneyCostComp)
  readonly gold = this.part('gold', MoneyCostComp)
  readonly material = this.part('material', CostSingleComp)
  readonly goods = this.part('goods', GoodsCostComp)
  readonly count = this.part('count', NumberStepComp)
  readonly pages = this.part('pages', PageNumComp)
  readonly gains = this.part('gains', AttrUpIconComp)
  readonly levels = this.part('levels', AttrTwoComp)
  readonly top = this.part('top', AttrTwoComp)

  override onEnable(): void {
    // set by hand, because the book has no player with items
    for (const [cost, have] of [
      [this.enough, 12],
      [this.lacking, 3],
    ] as const) {
      cost.img_icon.show({ icon: 'ore', color: '#5fb4f5' })
      cost.item_num.text = outlined(costText(have, PRICE))
      cost.showAddBtn(have < PRICE)
    }
    this.money.init(0)
    this.gold.init(1_250_000_000)
    this.material.init('', 1, { desc: '材料', onAdd: () => {} })
    this.goods.init([
      ['1', 2],
      ['2', 5],
    ])
    this.count.init(99)
    this.pages.init(8)
    this.gains.rows.data = next
    this.levels.attrLeft.show(now)
    this.levels.attrRight.show(next)
    this.top.attrLeft.show(now)
    this.top.attrLeft.initDesc('激活：烈焰护体', '#64ea1a')
    this.top.attrRight.node.active = this.top.arrow.active = false
    this.top.imgMax.node.active = true
  }
}
