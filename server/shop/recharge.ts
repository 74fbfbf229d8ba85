// Purchases with real money: coins and vouchers here, and whatever other features sell.
import { row, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { bonusOn, periodLength } from '../../src/shop/recharge/rules'
import { GoodsType, type RechargeRow } from '../../src/shop/recharge/tables'
import { look } from '../base/activities'
import { each } from '../base/again'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { handOver, lookAgain, order, payWithVouchers, tidyOrders } from '../payment/orders'
import { beginDay, totalsFor, totalsOf } from '../payment/totals'
import { openDay } from '../world/calendar'
import type { Player } from '../world/Player'
import { needSystem } from '../world/rules'

declare module '../base/Role' {
  interface Role {
    /** The day on which it paid real money for the first time. */
    paidSince?: number
  }
}

const DAY = 86_400_000
const isTimeToTidy = each(3_600_000)
/** The days since then, of which that one is the first. */
const paidDays = ({ role, game }: Player): number =>
  role.paidSince === undefined ? 0 : Math.round((game.today - role.paidSince) / DAY) + 1

export default feature({
  record: totalsFor,
  conditions: { paidDays },
  paid(player) {
    if (totalsOf(player).real) player.role.paidSince ??= player.game.today
    look(player, 'paidDays')
  },
  newDay: beginDay,
  ready: handOver,
  everyTurn: lookAgain,
  everySecond(game) {
    if (isTimeToTidy(game)) tidyOrders(game)
  },

  sells(player, { product, gift, activity }) {
    if (gift || activity) return undefined
    const { goodsType, gold = 0, rmb } = product
    if (goodsType === GoodsType.TOKEN_AMOUNT) return { things: [['280401', rmb]] }
    return goodsType === GoodsType.AMOUNT
      ? { things: [[FAKE_ITEM.GOLD, gold], ...bonusOf(player, product)] }
      : undefined
  },

  requests: {
    [ProtoId.C_309](player, wish) {
      needSystem(player, 'so_chongzhi')
      // the stand-in of a channel trusts every sender, as the login does
      if (!player.game.settings.typedLogin) throw new Refusal('e_pay_closed')
      return { id: order(player, wish).id }
    },

    [ProtoId.C_313](player, { price, ...wish }) {
      needSystem(player, 'so_chongzhi')
      if (player.game.now() < (player.ready.get('vouchers') ?? 0)) throw new Refusal('e_busy')
      payWithVouchers(player, wish, price)
      return {}
    },

    [ProtoId.C_311]({ role }) {
      const has = ({ id }: { id: number }) => role.bought?.includes(id)
      return {
        rechargeStatus: table('RechargeCfg')
          .filter(has)
          .map(({ id }) => ({ id })),
        firstRechargeReceive: table('GiftCfg')
          .filter(gift => gift.type === 4 && has(gift))
          .map(({ id }) => ({ gift_id: String(id) })),
      }
    },
  },
})

/** What comes with the first purchase of an amount. */
function bonusOf({ role, game }: Player, product: RechargeRow) {
  const length = periodLength(String(row('ConstCfg', 'rechargeItemChange')?.value ?? ''))
  return role.bought?.includes(product.id) ? [] : bonusOn(openDay(game), length, product)
}
