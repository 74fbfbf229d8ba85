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

/** The window that identifies dusty pieces of the constellations (鉴定), one after the other. */
export default class XingXiuJdPanel extends UIPanel {
  readonly cell = this.part('cell', ItemCell)
  readonly txtName = this.rich('txtName')
  readonly txtTips = this.label('txtTips')
  readonly attributes = this.part('attributes', AttrBaseComp)
  readonly cost = this.part('cost', MoneyCostComp)
  readonly btnWear = this.button('btnWear', () => this.#wear())
  readonly btnJd = this.button('btnJd', () => this.#identify())
  #item: Item | undefined

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ITEM_CHANGE, () => this.node.running && this.draw())
  }
  override refresh(item?: Item | null): void {
    this.#item = item ?? undefined
    super.refresh()
  }

  override draw(): void {
    // the piece may have been identified, sold or put on in the meantime
    this.#item = (this.#item && latest(this.#item)) ?? findDusty()
    const item = this.#item
    const next = this.#next
    const isIdentified = item !== undefined && !isXingXiuWeijianding(item.id)
    const magics = isIdentified ? item.randomMagics : []
    const price = next && DataManager.getData('XingXiuJdCfg', next.id)
    this.cell.init(item)
    this.txtName.text = item ? getItemRichName(item.id) : ''
    const hint = item ? '拂去星尘，方知是何宝物' : '背包中没有蒙尘的星宿'
    this.txtTips.text = isIdentified ? '' : hint
    this.attributes.init(
      magics.map(({ attribute }) => attribute),
      magics.map(({ amount }) => amount),
    )
    this.cost.node.active = price !== undefined
    if (price) this.cost.init(price.needMoney, COST_MONEY_TYPE.MONEY_ALL)
    this.btnJd.node.active = price !== undefined
    this.btnJd.text = isIdentified ? '继续鉴定' : '鉴 定'
    this.btnWear.node.active = isIdentified && checkCanPutOn(item)
  }

  /** The piece that the button identifies: the shown one, or the next dusty one if that is done. */
  get #next(): Item | undefined {
    return this.#item && isXingXiuWeijianding(this.#item.id) ? this.#item : findDusty()
  }
  #identify(): void {
    this.#item = this.#next
    if (this.#item) NetAPI.sendMsg(ProtoId.C_893, { realId: this.#item.realId })
    this.draw()
  }
  #wear(): void {
    if (this.#item) putOnEquip(this.#item)
    this.closeSelf()
  }
}

const findDusty = (): Item | undefined => getRealItems().find(({ id }) => isXingXiuWeijianding(id))
