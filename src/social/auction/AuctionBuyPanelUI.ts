import { ProtoId } from '../../../protocol/ids'
import { Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameUtils } from '../../core/GameUtils'
import ItemCell from '../../items/cells/ItemCell'
import { getItemColor } from '../../items/things/names'
import { getItemName } from '../../items/things/rows'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { PopManager } from '../../ui/questions/PopManager'
import { currencyOf, Deal, priceIn, thingOf } from './AuctionItem'
import { AuctionManager, type Lot, ownBid, Purse } from './AuctionManager'

interface Params {
  type: Deal
  data: Lot
}

/** The window for bidding on a lot (竞拍), or buying it for its fixed price. */
export default class AuctionBuyPanel extends UIPanel {
  readonly txtTitle = this.label('txtTitle')
  readonly cell = this.part('cell', ItemCell)
  readonly txtName = this.label('txtName')
  readonly txtFirst = this.label('txtFirst')
  readonly txtNow = this.label('txtNow')
  readonly txtSecond = this.label('txtSecond')
  readonly icon = this.sprite('icon')
  readonly edit_ = this.edit('edit')
  readonly txtPrice = this.label('txtPrice')
  readonly btnCancel = this.button('btnCancel', () => this.closeSelf())
  readonly btnSure = this.button('btnSure', () => this.#act())
  #params: Params | undefined

  override onLoad(): void {
    super.onLoad()
    // another player may bid on or buy the lot while this window is open
    EventProxy.create(this.node).addEvent(ProtoId.S_840, () =>
      this.#reload(() => MsgManager.showError('e_lot_gone')),
    )
  }
  override refresh(params?: Params): void {
    this.#params = params
    if (!params) return
    this.edit_.text = String(this.#suggestedBid(params.data))
    super.refresh()
  }
  override draw(): void {
    if (!this.#params) return
    const { type, data: lot } = this.#params
    const { x: currentBid, y: fixedPrice } = lot
    const isBid = type === Deal.BID
    const id = lot.item?.id ?? ''
    this.cell.init(thingOf(lot))
    this.txtName.text = getItemName(id)
    this.txtName.color = getItemColor(id)
    this.txtTitle.text = isBid ? '竞 拍' : '购 买'
    this.txtFirst.text = isBid ? '当前竞价' : '购买数量'
    this.txtNow.text = isBid ? currentBid : lot.count
    this.txtSecond.text = isBid ? '竞拍价格' : '购买价格'
    this.icon.frame = GameUtils.getMoneyImg(currencyOf(lot))
    this.edit_.node.active = isBid
    this.txtPrice.node.active = !isBid
    // the exact price, not a rounded one
    this.txtPrice.text = fixedPrice
    this.btnSure.text = isBid ? '确认出价' : '确定出价'
  }

  /** The suggested bid: 10% more than the highest, but never more than the fixed price. */
  #suggestedBid({ x: currentBid, y: fixedPrice, bids }: Lot): number {
    if (!bids) return currentBid
    const tenPercentMore = Math.ceil((currentBid * 11) / 10)
    return Math.min(fixedPrice, Math.max(currentBid + 1, tenPercentMore))
  }

  #act(): void {
    if (!this.#params) return
    const { type, data: lot } = this.#params
    const { x: currentBid, y: fixedPrice } = lot
    const leastBid = lot.bids ? currentBid + 1 : currentBid
    const price = type === Deal.BID ? Math.trunc(Number(this.edit_.text)) : fixedPrice
    // the price is NaN if the player has typed no number
    if (!(price >= leastBid)) MsgManager.showErrorText(Lang.auction_8)
    else if (!this.#canPay(lot, Math.min(price, fixedPrice)))
      MsgManager.showErrorText(lot.status === Purse.MONEY ? Lang.auction_9 : Lang.auction_10)
    else if (type === Deal.BUY) AuctionManager.buy(lot.id, this.#onAnswer)
    else if (price >= fixedPrice)
      PopManager.openPop(`${Lang.auction_11}（${priceIn(lot, fixedPrice)}）`, () =>
        AuctionManager.buy(lot.id, this.#onAnswer),
      )
    else AuctionManager.bid(lot.id, price, this.#onAnswer)
  }
  #canPay(lot: Lot, price: number): boolean {
    return GameUtils.checkMoneyEnough(currencyOf(lot), price - ownBid(lot))
  }
  /**
   * Closes the window after a deal, or if that may be done. After a refusal, whose reason is shown already, the lot is loaded
   * again.
   */
  readonly #onAnswer = (isDone: boolean): void => {
    EventUtils.instance.emit(EventType.AUCTION_CHANGED)
    if (!this.isValid) return
    if (isDone) this.closeSelf()
    else this.#reload()
  }
  /**
   * Loads the lot again. The typed bid isn't changed, so that no press pays more than the player has read. If the lot
   * no longer exists, the window closes after `onGone`.
   */
  #reload(onGone?: () => void): void {
    AuctionManager.browse(lots => {
      const lot = lots.find(({ id }) => id === this.#params?.data.id)
      if (!this.isValid || !this.#params) return
      if (lot) {
        this.#params.data = lot
        this.draw()
      } else {
        onGone?.()
        this.closeSelf()
      }
    })
  }
}
