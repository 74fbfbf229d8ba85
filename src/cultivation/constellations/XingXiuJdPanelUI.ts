import type { IdentifyResp } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { COST_MONEY_TYPE } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { NetAPI } from '../../core/net/NetAPI'
import ItemCell from '../../items/cells/ItemCell'
import { putOnEquip } from '../../items/things/moveItems'
import { getItemRichName } from '../../items/things/names'
import { getRealItems, latest } from '../../items/things/queries'
import { isXingXiuWeijianding } from '../../items/things/rows'
import { checkCanPutOn } from '../../items/things/rules'
import type { Item } from '../../items/things/stock'
import AttrBaseComp from '../../ui/costs/AttrBaseComp'
import MoneyCostComp from '../../ui/costs/MoneyCostComp'
import { UIPanel } from '../../ui/panels/UIPanel'

/** A thing of the constellations comes out of the dust; whoever has more of them goes on with the next. */
export default class XingXiuJdPanel extends UIPanel {
  readonly cell = this.part('cell', ItemCell)
  readonly txtName = this.rich('txtName')
  readonly txtTips = this.label('txtTips')
  readonly attributes = this.part('attributes', AttrBaseComp)
  readonly cost = this.part('cost', MoneyCostComp)
  readonly btnWear = this.button('btnWear', () => this.#wear())
  readonly btnJd = this.button('btnJd', () => this.#see())
  #item: Item | undefined
  /** What it has turned out to be. */
  #found: IdentifyResp | null = null

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ITEM_CHANGE, () => this.node.running && this.draw())
  }
  override refresh(item?: Item | null): void {
    this.#item = item ?? this.#next
    this.#found = null
    super.refresh()
  }

  get #next(): Item | undefined {
    return getRealItems().find(({ id }) => isXingXiuWeijianding(id))
  }

  override draw(): void {
    // it may have been sold or worn meanwhile
    this.#item = this.#item && latest(this.#item)
    const item = this.#item
    const next = this.#found ? this.#next : item
    const price = next && DataManager.getData('XingXiuJdCfg', next.id)
    this.cell.init(item)
    this.txtName.text = item ? getItemRichName(item.id) : ''
    this.txtTips.text = this.#found ? '' : '拂去星尘，方知是何宝物'
    this.attributes.init(
      this.#found?.list.map(({ strValue }) => strValue),
      this.#found?.list.map(({ strValue2 }) => strValue2),
    )
    this.cost.node.active = price !== undefined
    if (price) this.cost.init(price.needMoney, COST_MONEY_TYPE.MONEY_ALL)
    this.btnJd.node.active = price !== undefined
    this.btnJd.text = this.#found ? '继续鉴定' : '鉴 定'
    this.btnWear.node.active = this.#found !== null && item !== undefined && checkCanPutOn(item)
  }

  #see(): void {
    const item = this.#found ? this.#next : this.#item
    if (!item) return
    NetAPI.sendMsgCallBack(ProtoId.C_893, { strValue: item.realId }, (reply, result) => {
      if (result !== 0 || !reply || !this.isValid) return
      this.#item = item
      this.#found = reply
      this.draw()
    })
  }
  #wear(): void {
    if (this.#item) putOnEquip(this.#item)
    this.closeSelf()
  }
}
