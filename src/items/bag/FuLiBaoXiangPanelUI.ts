import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { MyUtils } from '../../core/MyUtils'
import { includesMoney } from '../../core/purse'
import { Row } from '../../engine/page/View'
import ItemCell from '../cells/ItemCell'
import { type Offer, offerOf, type Thing } from '../things/boxes'
import { getItemColor } from '../things/names'
import { getItemName, itemRow } from '../things/rows'
import type { Item } from '../things/stock'
import { sendUseItem } from '../things/useItem'
import { StackPanel } from './StackPanel'

class RewardRow extends Row<Thing> {
  readonly item = this.part('item', ItemCell)
  readonly name = this.label('name')
  show(thing: Thing): void {
    this.item.init(thing, { doubleAble: false, showBinded: false })
    this.name.text = getItemName(thing.id)
    this.name.color = getItemColor(thing.id)
  }
}

/** The window of a chest that costs money to open: its contents and its price. */
export default class FuLiBaoXiangPanel extends StackPanel {
  readonly txtTitle = this.label('txtTitle')
  readonly txtDesc = this.label('txtDesc')
  readonly item = this.part('item', ItemCell)
  readonly rewards = this.list('rewards', RewardRow)
  readonly txtUsual = this.label('usual/txt')
  readonly txtNow = this.label('now/txt')
  readonly icons = [this.sprite('usual/icon'), this.sprite('now/icon')]
  readonly btnSure = this.button('btnSure', () => this.stack && sendUseItem(this.stack))
  #offer: Offer | undefined

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (includesMoney(changes)) this.#showPrice()
    })
  }

  protected override begin(item: Item): void {
    this.#offer = offerOf(itemRow(item.id))
    this.txtTitle.text = getItemName(item.id)
    this.txtDesc.text = itemRow(item.id)?.desc ?? ''
    this.rewards.data = this.#offer?.things ?? []
    this.#showPrice()
    this.followStack(item)
  }
  /** After a chest is opened the window shows those that are left. */
  protected override followStack(item: Item): void {
    this.item.init(item, { doubleAble: false, isAuto: false })
  }

  #showPrice(): void {
    if (!this.#offer) return
    const { currency, price, usual } = this.#offer
    for (const icon of this.icons) icon.frame = GameUtils.getMoneyImg(currency)
    this.txtUsual.text = MyUtils.formatNum(usual)
    this.txtNow.text = MyUtils.formatNum(price)
    this.txtNow.color = GameUtils.checkMoneyEnough(currency, price) ? COLOR_CONST.GREEN : COLOR_CONST.RED
  }
}
