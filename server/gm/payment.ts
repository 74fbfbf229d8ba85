// Game master commands for purchases with real money.
import { CHARMS_PER_YUAN } from '../../content/tables/RechargeCfg'
import { ProtoId } from '../../protocol/ids'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { type Commands, inWorld } from '../base/gmCommand'
import { giveAll } from '../base/goods/bag'
import { abandon, openOrders, settle } from '../payment/orders'
import { credit } from '../payment/totals'

/** The answer if the player has no order that isn't paid yet. */
const NONE = '没有待付的订单'

export default {
  gmbuy: {
    hint: '充值的元数',
    run: inWorld((player, amount) => {
      const yuan = Number(amount)
      if (!(Number.isInteger(yuan) && yuan > 0 && yuan <= 1_000_000)) return '金额无效'
      giveAll(player, [[FAKE_ITEM.GOLD, yuan * CHARMS_PER_YUAN]])
      const fen = yuan * 100
      credit(player, fen)
      player.send(ProtoId.S_310, {})
      return undefined
    }),
  },
  gmpay: {
    hint: '支付最近的订单',
    run: inWorld(player => {
      const order = openOrders(player).at(-1)
      if (!order) return NONE
      settle(player.game, order.id, order.price)
      return undefined
    }),
  },
  gmabandon: {
    hint: '放弃最近的订单',
    run: inWorld(player => {
      const order = openOrders(player).at(-1)
      if (!order) return NONE
      abandon(player.game, order.id)
      return undefined
    }),
  },
} satisfies Commands
