import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { NetAPI } from '../../core/net/NetAPI'
import { getItemColor } from '../../items/things/names'
import { getItemName } from '../../items/things/rows'
import NumberStepComp from '../../ui/costs/NumberStepComp'
import { ComponentBase } from '../../ui/panels/UIBase'
import { ItemPlace } from '../../ui/widgets/ItemPlace'

/** The goods of the dialog, of which the player can buy several. */
interface Offer {
  itemId: string | number
  /** The number of items in one purchase. */
  itemCount: number
  price: number
  /** The picture of the currency: its name or address. */
  coin: string
  /** How much of the currency the player has. */
  owned(): number
  /** The largest number that he may buy now, by his money and the limits, which may change while the dialog is open. */
  maxCount(): number
  /** The largest number that the stepper accepts. One above `maxCount` is lowered to that at once. */
  stepperMax: number
  /** Set if another player sells it: then it isn't bound, unlike goods of the shop. */
  isUnbound?: true
  /** The number that the dialog suggests. */
  count?: number
  /** The text about the limit. */
  limit?(): string
  /** Buys `count` of them. `answered` receives the server's result, if it was asked, and updates the largest number. */
  buy(count: number, answered: (result?: number) => void): void
  cancel(): void
}

/** The common part of dialogs in which the player chooses how many to buy. */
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
    this.step.regiserCallBack(this.#onCount, this)
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ATTR_CHANGE, () => this.#showPrice())
    events.addEvent(EventType.ITEM_CHANGE, () => this.#showPrice())
  }

  show(offer: Offer): void {
    const { itemId, itemCount, coin, stepperMax, isUnbound, count = 1 } = offer
    this.#offer = offer
    this.cell.init({ id: itemId, count: itemCount, isBinded: isUnbound ? 0 : 1 })
    this.txtName.text = getItemName(itemId)
    this.txtName.color = getItemColor(itemId)
    for (const icon of this.icons) void icon.load(coin)
    this.step.init(stepperMax)
    this.step.value = count
  }

  /** Draws the dialog again. The chosen number stays if the player can still pay for it. */
  draw(): void {
    this.#onCount(this.step.value)
  }

  /** Sets a number that is too large back to the largest possible one. */
  #onCount(count: number): void {
    const maxCount = this.#offer?.maxCount() ?? 1
    if (count > maxCount) this.step.value = maxCount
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
    const offer = this.#offer
    offer?.buy(this.step.value, result => {
      // whoever offers the goods closes the dialog himself after a success
      if (result && NetAPI.endsPurchase(result)) offer.cancel()
      else if (this.isValid) this.#onCount(this.step.value)
    })
  }
}
