import { ACTIVE_STATUS, COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'
import { includesMoney } from '../../core/purse'
import { Row } from '../../engine/page/View'
import { isNeedless } from '../../items/things/ours'
import type { Price } from '../offers/pay'
import { canPay, priceText } from '../offers/purchase'
import type { SubActiveRow } from '../tables'
import { RewardCell } from './RewardRow'
import './RewardRow.css'

/** The data of a row with a price. */
export interface Offer {
  row: SubActiveRow
  price: Price
  /** An `ACTIVE_STATUS`; `Active_HasGet` if it is sold out. */
  status: number
  /** How often it can still be bought, and how often in all; null without a limit. */
  limit: readonly [left: number, total: number] | null
  /** The items that are shown. */
  goods: SubActiveRow['awardMagicPars']
  /** A text in place of the limit. */
  note?: string
  buy(): void
}

/** The text about the limit. */
export function limitText({ row, limit }: Pick<Offer, 'row' | 'limit'>): string {
  const { GREEN, RED } = COLOR_CONST
  if (!limit) return `限购：${HtmlUtils.setColor('无限制', GREEN)}`
  const [left, total] = limit
  const label = row.personDayCount ? '今日限购：' : '限购：'
  return `${label}${HtmlUtils.setColor(left, left > 0 ? GREEN : RED)}/${total}`
}

/** A row with an item for sale. */
export default class OfferRow extends Row<Offer> {
  readonly giftName = this.rich('giftName')
  readonly limitNum = this.rich('limitNum')
  readonly rewardlist = this.list('rewardlist', RewardCell)
  readonly getGiftBtn = this.button('getGiftBtn', () => this.data.buy())
  readonly sold = this.label('sold')

  override onLoad(): void {
    // the player may get enough money while the page is open
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (includesMoney(changes)) this.#drawDot()
    })
  }
  show(offer: Offer): void {
    const { row, price, status, goods = [], note } = offer
    this.giftName.text = row.desc ?? ''
    this.limitNum.text = note ?? limitText(offer)
    this.rewardlist.data = goods
    const isSoldOut = status === ACTIVE_STATUS.Active_HasGet
    const isOwned = isNeedless(goods.map(([id]) => id))
    const canBuy = !isSoldOut && !isOwned
    this.sold.node.active = !canBuy
    this.sold.text = isSoldOut ? '已售罄' : '已拥有'
    this.getGiftBtn.node.active = canBuy
    this.getGiftBtn.text = priceText(price)
    this.#drawDot()
    this.mark('claimed', !canBuy)
  }
  #drawDot(): void {
    const { price, limit } = this.data
    const [left] = limit ?? [Infinity]
    this.getGiftBtn.mark('news', canPay(price) && left > 0)
  }
}
