// Goods that one can buy wherever one is.
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { feature } from '../feature'
import { charge } from '../price'
import { Refusal } from '../Refusal'
import { giveAll, needRoomFor } from './bag'

/** Nothing of them is limited so far. */
const NO_LIMIT = -1

export default feature({
  requests: {
    [ProtoId.C_523](player, { strValue: shopId, intValue: count }) {
      const goods = row('ShopCfg', shopId)
      // Written as a negation so that NaN is refused too; goods without maxBuyCount go one at a
      // time.
      if (!goods || !(count >= 1 && count <= (goods.maxBuyCount ?? 1))) throw new Refusal('e_param')
      // Goods that come 5 at once, bought 3 times, make 15.
      const things = [[String(goods.itemId), goods.itemCount * count]] as const
      // Room first, then the price, then the goods: a full bag refuses before anything is paid.
      needRoomFor(player, things)
      charge(player, { coins: goods.currPrice * count, kind: goods.moneyType })
      giveAll(player, things)
      return { strValue: shopId, intValue: NO_LIMIT, intValue2: NO_LIMIT, intValue3: NO_LIMIT }
    },
  },
})
