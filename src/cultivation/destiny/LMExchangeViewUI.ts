import { COLOR_CONST } from '../../config/enums'
import type { Row as RowOf } from '../../config/tables'
import { EventProxy } from '../../core/EventProxy'
import { rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { ItemManager } from '../../items/things/ItemManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { LieMingManager } from './LieMingManager'

type Goods = RowOf<'LieMingExchangeCostCfg'>

class GoodsRow extends Row<Goods> {
  readonly cell = this.part('ItemCell', ItemCell)
  readonly txtName = this.rich('txtName')
  readonly txtPrice = this.label('txtPrice')

  show({ id, price }: Goods): void {
    this.cell.init({ id, lv: 1 }, { showBinded: false })
    this.txtName.text = ItemManager.getItemRichName(id)
    this.txtPrice.text = `${price}元晶`
    this.txtPrice.color = LieMingManager.data._chip >= price ? COLOR_CONST.GREEN : COLOR_CONST.RED
  }
}

/** The page that sells rare destinies for crystals, which come from hunts. */
export default class LMExchangeView extends UIBase {
  readonly txtChip = this.label('txtChip')
  readonly goods = this.list('list', GoodsRow)

  override onLoad(): void {
    super.onLoad()
    this.goods.selectedCallBack = (_row, _index, _before, goods) => {
      if (!goods) return
      const { id, price } = goods
      UIManager.instance?.showPanel(PANEL_ID.LMShopBuyPanel, { price, data: { id, lv: 1 } })
      this.goods.selectedId = -1
    }
    EventProxy.create(this.node).addEvent('DESTINY_CHANGE', () => this.node.running && this.#drawChips())
  }
  override draw(): void {
    this.goods.data = rows('LieMingExchangeCostCfg')
    this.#drawChips()
  }
  #drawChips(): void {
    this.txtChip.text = LieMingManager.data._chip
    this.goods.updateAll()
  }
}
