import { all } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import { ITEM_ID } from '../../items/things/ItemConst'
import { getItemColor } from '../../items/things/names'
import { getItemName } from '../../items/things/rows'
import { UIPanel } from '../../ui/panels/UIPanel'
import { ItemPlace } from '../../ui/widgets/ItemPlace'
import { RechargeManager } from './RechargeManager'
import { PHONE_TYPE } from './rules'
import { GoodsType, type RechargeRow } from './tables'

class AmountRow extends Row<RechargeRow> {
  readonly txt = this.label('txt')

  show({ rmb }: RechargeRow): void {
    this.txt.text = String(rmb)
  }
}

/** The window in which the player chooses how many vouchers to buy. */
export default class RechargeHBPop extends UIPanel {
  readonly cell = this.part('cell', ItemPlace)
  readonly txtName = this.label('txtName')
  readonly rows = this.list('rows', AmountRow)
  readonly btnCancel = this.button('btnCancel', () => this.closeSelf())

  override onLoad(): void {
    super.onLoad()
    this.rows.selectedCallBack = (_row, _index, _before, row) => {
      if (!row) return
      // without the question about vouchers: they can't be bought with vouchers
      RechargeManager.sendRechargeMsg(row.id)
      this.closeSelf()
    }
  }

  override draw(): void {
    const id = ITEM_ID.RMB_ITEM_ID
    this.cell.init({ id })
    this.txtName.text = getItemName(id)
    this.txtName.color = getItemColor(id)
    this.rows.data = all('RechargeCfg', { phoneType: PHONE_TYPE, goodsType: GoodsType.VOUCHER_AMOUNT })
  }
}
