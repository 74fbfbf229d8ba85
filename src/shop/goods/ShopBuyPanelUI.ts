import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { maxPurchase, unitPrice } from '../../ui/costs/goods'
import { UIPanel } from '../../ui/panels/UIPanel'
import CountBox from './CountBoxUI'
import { type Done, ShopManager } from './ShopManager'
import { limitText } from './state'

interface Params {
  shopId: string | number
  /** The number that the dialog suggests. */
  count?: number
  /** Set if the dialog stays open after a purchase. */
  notclosepanel?: boolean
  callBack?: Done
}

/** The dialog in which the player chooses how many of some goods to buy. */
export default class ShopBuyPanel extends UIPanel {
  readonly box = this.part('box', CountBox)

  #shown: Params | undefined

  override onLoad(): void {
    super.onLoad()
    // on a new day an activity and its lower price may have ended
    EventProxy.create(this.node).addEvent(EventType.SHOP_LIMIT_REFRESH, () => {
      this.draw()
    })
  }

  /** Opens with the id of the goods, or with an object that has it. */
  override refresh(params: string | Params): void {
    this.#shown = typeof params === 'object' && params ? params : { shopId: params }
    this.#offer(this.#shown, this.#shown.count)
  }
  override draw(): void {
    if (this.#shown) this.#offer(this.#shown, this.box.step.value)
  }
  #offer({ shopId, notclosepanel = false, callBack }: Params, count = 1): void {
    const goods = ShopManager.dataMap.get(String(shopId))
    if (!goods) return
    const { itemId, itemCount, moneyType, defaultCount = 1 } = goods
    const price = unitPrice(goods)
    const owned = () => GameUtils.getOwnerMoney(moneyType)
    this.box.show({
      itemId,
      itemCount,
      price,
      owned,
      count,
      coin: GameUtils.getMoneyImg(moneyType),
      maxCount: () => maxPurchase(goods),
      stepperMax: Math.max(defaultCount, count, Math.floor(owned() / price)),
      limit: () => limitText(goods),
      buy: (number, answered) =>
        ShopManager.buy(
          String(shopId),
          number,
          number * price,
          (left, result) => {
            if (!notclosepanel) this.closeSelf()
            callBack?.(left, result)
          },
          answered,
        ),
      cancel: () => this.closeSelf(),
    })
  }
}
