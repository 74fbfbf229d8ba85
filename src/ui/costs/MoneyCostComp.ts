import { COST_MONEY_TYPE } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { UIBase } from '../panels/UIBase'
import { costText, outlined } from './costText'

/** Shows how much money something costs, and how much the player has. `data-consum-type` sets the currency. */
export default class MoneyCostComp extends UIBase {
  static override readonly className: string = 'MoneyCostComp'

  /** The currency. */
  consumType: COST_MONEY_TYPE = Number(this.node.settings.consumType ?? COST_MONEY_TYPE.MONEY_ALL)
  readonly txt_xhlabel = this.label('txt_xhlabel')
  readonly icon_btn = this.child('icon_btn')
  readonly img_icon = this.sprite('icon_btn/img_icon')
  readonly item_num = this.rich('item_num')
  #need = 0
  /** The amount that the text shows as the player's own. */
  #owned = 0

  /** Sets the price and the currency. A hidden component isn't drawn, so its window calls this again later. */
  init(need: number, kind?: COST_MONEY_TYPE): void {
    this.#need = Number(need)
    if (kind !== undefined) this.consumType = kind
    if (this.node.running) this.#refresh()
  }
  /** Sets the price. What isn't a price is ignored. */
  setNeedMoney(amount: number): void {
    const isPrice = amount >= 0
    if (!isPrice) return
    this.#need = amount
    this.#refresh()
  }

  readonly #onAttributes = (): void => {
    if (GameUtils.getOwnerMoney(this.consumType) !== this.#owned) this.#refresh()
  }
  /** Updates the text. Once drawn, it follows the player's money. */
  #refresh(): void {
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, this.#onAttributes, this)
    this.img_icon.frame = GameUtils.getMoneyImg(this.consumType)
    this.#owned = GameUtils.getOwnerMoney(this.consumType)
    this.item_num.text = outlined(costText(this.#owned, this.#need, { isShort: true }))
  }
}
