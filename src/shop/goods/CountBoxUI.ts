import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { getItemColor } from '../../items/things/names'
import { getItemName } from '../../items/things/rows'
import NumberStepComp from '../../ui/costs/NumberStepComp'
import { ComponentBase } from '../../ui/panels/UIBase'
import { ItemPlace } from '../../ui/widgets/ItemPlace'

/** Something of which one can buy several at once. */
interface Offer {
  itemId: string | number
  /** How many one purchase brings. */
  itemCount: number
  price: number
  /** The picture of what it costs, by its name or address. */
  coin: string
  /** How much of that the player has. */
  owned(): number
  /** The most that may be bought now. */
  most(): number
  /** How far the numbers go; those above the most jump back to it. */
  highest: number
  /** Other players sell it: it can be sold again. What the game sells is bound. */
  isFree?: true
  /** The first proposal. */
  count?: number
  /** What is left of a limit, in words. */
  limit?(): string
  /** Buys `count`; `answered` looks again at how many more may be bought. */
  buy(count: number, answered: () => void): void
  cancel(): void
}

/** What dialogs have in common in which one chooses how many to buy. */
export default class CountBox extends ComponentBase {
  static override readonly className: string = 'CountBox'

  readonly cell = this.part('cell', ItemPlace)
  readonly txtName = this.label('txtName')
  readonly icons = [this.sprite('iconPrice'), this.sprite('iconTotal')]
  readonly txtPrice = this.label('txtPrice')
  readonly txtTotal = this.label('txtTotal')
  readonly txtLimit = this.label('txtLimit')
  readonly step = this.part('step', NumberStepComp)
  readonly btnBuy = this.button('btnBuy', () => this.#buy())
  readonly btnCancel = this.button('btnCancel', () => this.#offer?.cancel())
  #offer: Offer | null = null

  override onLoad(): void {
    this.step.regiserCallBack(this.#count, this)
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ATTR_CHANGE, () => this.#showPrice())
    events.addEvent(EventType.ITEM_CHANGE, () => this.#showPrice())
  }

  show(offer: Offer): void {
    const { itemId, itemCount, coin, highest, isFree, count = 1 } = offer
    this.#offer = offer
    this.cell.init({ id: itemId, count: itemCount, isBinded: isFree ? 0 : 1 })
    this.txtName.text = getItemName(itemId)
    this.txtName.color = getItemColor(itemId)
    for (const icon of this.icons) void icon.load(coin)
    this.step.init(highest)
    this.step.value = count
  }

  /** The player's number stays, as far as he can pay for it now. */
  draw(): void {
    this.#count(this.step.value)
  }

  #count(count: number): void {
    const most = this.#offer?.most() ?? 1
    if (count > most) this.step.value = most
    else this.#showPrice()
  }

  #showPrice(): void {
    if (!this.#offer) return
    const { price, owned, limit } = this.#offer
    const isEnough = owned() >= price
    this.txtPrice.text = `x${price}`
    this.txtPrice.mark('good', isEnough)
    this.txtPrice.mark('bad', !isEnough)
    this.txtTotal.text = price * this.step.value
    this.txtLimit.text = limit?.() ?? ''
  }

  #buy(): void {
    this.#offer?.buy(this.step.value, () => this.isValid && this.#count(this.step.value))
  }
}
