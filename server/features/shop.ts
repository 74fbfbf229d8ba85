// Goods that one can buy wherever one is.
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { feature } from '../feature'
import { Refusal } from '../Refusal'
import type { Player } from '../world/Player'
import { give } from './bag'
import { type Currency, pay } from './character'

/** What each kind of price is paid with: the bound coins first. */
const purses: Partial<Record<COST_MONEY_TYPE, Currency[]>> = {
  [COST_MONEY_TYPE.MONEY_ALL]: ['bindMoney', 'money'],
  [COST_MONEY_TYPE.GOLD_ALL]: ['bindGold', 'gold'],
}
/** Nothing of them is limited so far. */
const NO_LIMIT = -1

export default feature({
  requests: {
    [ProtoId.C_523](player, { strValue: shopId, intValue: count }) {
      const goods = row('ShopCfg', shopId)
      if (!goods || !(count >= 1 && count <= (goods.maxBuyCount ?? 1))) throw new Refusal('e_param')
      const coins = purses[goods.moneyType as COST_MONEY_TYPE] ?? []
      const price = goods.currPrice * count
      if (price > coins.reduce((sum, coin) => sum + (player.role[coin] ?? 0), 0)) throw new Refusal('e_money')
      // a full bag refuses before anything is paid
      give(player, String(goods.itemId), goods.itemCount * count)
      charge(player, coins, price)
      return { strValue: shopId, intValue: NO_LIMIT, intValue2: NO_LIMIT, intValue3: NO_LIMIT }
    },
  },
})

function charge(player: Player, coins: readonly Currency[], price: number): void {
  let left = price
  for (const coin of coins) {
    const part = Math.min(left, player.role[coin] ?? 0)
    if (part) pay(player, coin, -part)
    left -= part
  }
}
