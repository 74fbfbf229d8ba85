// Goods of the new year: a cart that is paid in one, and what lucky bags buy. Spent bags call a dragon.
import { blessings, CALLS_AFTER } from '../../../content/events/newYear'
import { row, table } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { OWN } from '../../../src/activities/state/own'
import { ACTIVE_STATUS, COST_MONEY_TYPE } from '../../../src/config/enums'
import { CART, CART_SIZE, cartPrice, SHOP } from '../../../src/events/newyear/rules'
import type { LuckyGoodsRow } from '../../../src/events/newyear/tables'
import { add, bookOf } from '../../activities/books'
import { needActivity } from '../../base/activities'
import { usual } from '../../base/bounds'
import type { Share } from '../../base/goods/bag'
import { draw } from '../../base/goods/draws'
import { deliver } from '../../base/goods/mail'
import { needUse, sell } from '../../base/goods/price'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import { openDay } from '../../world/calendar'
import type { Player } from '../../world/Player'

const { Active_NotGet, Active_CanGet } = ACTIVE_STATUS

function buyCart(player: Player, ids: readonly string[]): void {
  needActivity(player, CART)
  if (!ids.length) throw new Refusal('e_cart')
  if (ids.length > CART_SIZE) throw new Refusal('e_param')
  const goods = ids.map(id => {
    const one = row('NYCartCfg', id)
    if (!one || one.openDay > openDay(player.game)) throw new Refusal('e_param')
    const bought = bookOf(player, CART).counts[id] ?? 0
    if (bought + ids.filter(other => other === id).length > one.limitCount) throw new Refusal('e_stock')
    return one
  })
  const things = goods.map(({ itemId, count }): Share => [itemId, count])
  for (const thing of things) needUse(player, [thing])
  const [, , coins] = cartPrice(goods.map(({ gold }) => gold))
  sell(player, { coins, kind: COST_MONEY_TYPE.GOLD_ALL }, things)
  for (const id of ids) add(player, CART, id)
}

// ---- lucky bags ----

const SPENT = 'spent'
const CALLED = 'called'

const boughtOf = (player: Player, { id, dayLimit }: LuckyGoodsRow): number => {
  const { counts, today } = bookOf(player, SHOP)
  return (dayLimit ? today : counts)[id] ?? 0
}
function buy(player: Player, id: string): void {
  const goods = row('NYShopCfg', id)
  if (!goods || goods.openDay > openDay(player.game)) throw new Refusal('e_param')
  const { cost, itemId, count, dayLimit, limitCount } = goods
  const limit = dayLimit ?? limitCount
  if (limit && boughtOf(player, goods) >= limit) throw new Refusal('e_stock')
  sell(player, { things: cost }, [[itemId, count]])
  add(player, SHOP, id)
  add(player, SHOP, SPENT, cost[0]?.[1])
}
/** How often the dragon can be called, and how far the next call is. */
function callsOf(player: Player): [calls: number, progress: number] {
  const { [SPENT]: spent = 0, [CALLED]: called = 0 } = bookOf(player, SHOP).counts
  return [Math.floor(spent / CALLS_AFTER) - called, spent % CALLS_AFTER]
}
/** What the dragon brings is the player's, whether or not there is room in the bag. */
function bless(player: Player): number {
  const [blessing] = draw(player, { id: SHOP, prizes: blessings })
  if (!blessing) throw new Refusal('e_fail')
  add(player, SHOP, CALLED)
  deliver(player, { title: '祥龙赐福', text: ['mail_drawn', '祥龙赐福'], things: blessing.things })
  return blessing.id
}

export default feature({
  pages: {
    [CART]: {
      panel(player) {
        const { counts } = bookOf(player, CART)
        return { list: table('NYCartCfg').map(({ id }) => ({ id, count: counts[id] ?? 0 })) }
      },
    },
    [SHOP]: {
      isDue: player => callsOf(player)[0] > 0,
      panel: player => ({
        count: callsOf(player).join(),
        list: [
          ...table('NYShopCfg').map(goods => ({ id: goods.id, count: boughtOf(player, goods) })),
          { id: OWN, status: callsOf(player)[0] > 0 ? Active_CanGet : Active_NotGet },
        ],
      }),
    },
  },
  /** A dragon that nobody has called comes by itself before the feast is over. */
  earned(player, activity, isOver) {
    if (activity !== SHOP || !isOver) return []
    const [calls] = callsOf(player)
    if (!calls) return []
    add(player, SHOP, CALLED, calls)
    return draw(player, { id: SHOP, prizes: blessings }, calls).flatMap(({ things }) => things)
  },
  bounds: { [ProtoId.C_272]: { ...usual, isCounted: true } },
  requests: {
    [ProtoId.C_272](player, { id, goods }) {
      if (id !== CART) throw new Refusal('e_param')
      buyCart(player, goods)
      return null
    },
    [ProtoId.C_277](player, { id, goods }) {
      if (id !== SHOP) throw new Refusal('e_param')
      needActivity(player, SHOP)
      buy(player, goods)
      return null
    },
    [ProtoId.C_281](player) {
      needActivity(player, SHOP)
      if (callsOf(player)[0] <= 0) throw new Refusal('e_calls')
      return { id: bless(player) }
    },
  },
})
