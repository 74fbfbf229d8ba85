import { ProtoId } from '../../../protocol/ids'
import { COST_MONEY_TYPE } from '../../config/enums'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import CountBox from '../../shop/goods/CountBoxUI'
import { UIPanel } from '../../ui/panels/UIPanel'
import type { BattleShopRow } from './tables'

interface Purchase {
  data: BattleShopRow
  price: number
  /** How many pieces the player can still buy. */
  canbuycount: number
  /** The same number now: the limits are reset at midnight, while the window may be open. */
  left?: () => number
}
/** The most pieces that can be bought at once. */
const MAX_AT_ONCE = 999

/** The question how many pieces of an item the player buys in the shop of the arenas. */
export default class BattleShopBuyPanel extends UIPanel {
  readonly box = this.part('box', CountBox)

  override refresh(purchase?: Purchase): void {
    if (!purchase) return
    const { data, price, canbuycount, left = () => canbuycount } = purchase
    const owned = () => GameUtils.getOwnerMoney(COST_MONEY_TYPE.RONGYUBI)
    const maxCount = () => Math.max(1, Math.min(left(), Math.floor(owned() / price)))
    this.box.show({
      itemId: data.itemId,
      itemCount: data.count,
      price,
      owned,
      maxCount,
      stepperMax: MAX_AT_ONCE,
      coin: 'main_rongyu',
      buy: (count, answered) =>
        NetAPI.sendMsgCallBack(ProtoId.C_143, { count, id: data.itemId }, (_reply, result) => {
          answered(result)
          if (result !== 0) return
          NetAPI.sendMsg(ProtoId.C_141)
          this.closeSelf()
        }),
      cancel: () => this.closeSelf(),
    })
  }
  override draw(): void {
    this.box.draw()
  }
}
