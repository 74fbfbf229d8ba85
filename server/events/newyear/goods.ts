// The shops of the new year. One sells carts with several goods for charms (年货大街), the other one takes lucky bags
// (年货商城). For every few bags that a player spends he can call the dragon, which gives a present (祥龙赐福).
import { BAGS_PER_CALL, blessings } from '../../../content/events/newYear'
import { findRow, table } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { ANY_REWARD } from '../../../src/activities/state/anyReward'
import { ACTIVE_STATUS, COST_MONEY_TYPE } from '../../../src/config/enums'
import { CART, CART_SIZE, cartPrice, SHOP } from '../../../src/events/newyear/rules'
import type { LuckyGoodsRow } from '../../../src/events/newyear/tables'
import { addCount, recordsOf } from '../../activities/records'
import { needActivity } from '../../base/activities'
import { defaultBounds } from '../../base/bounds'
import type { Share } from '../../base/goods/bag'
import { draw } from '../../base/goods/draws'
import { deliver } from '../../base/goods/mail'
import { needUseFor, sell } from '../../base/goods/price'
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
    const offer = findRow('NYCartCfg', id)
    if (!offer || offer.openDay > openDay(player.game)) throw new Refusal('e_param')
    const bought = recordsOf(player, CART).counts[id] ?? 0
    if (bought + ids.filter(other => other === id).length > offer.limitCount) throw new Refusal('e_stock')
    return offer
  })
  const things = goods.map(({ itemId, count }): Share => [itemId, count])
  // one by one, since together it would be enough that the player has use for one of them
  for (const thing of things) needUseFor(player, [thing])
  const [, , coins] = cartPrice(goods.map(({ gold }) => gold))
  sell(player, { coins, kind: COST_MONEY_TYPE.GOLD_ALL }, things)
  for (const id of ids) addCount(player, CART, id)
}

// ---- the shop for lucky bags ----

/** Keys of the player's counts: spent lucky bags, and calls of the dragon. */
const SPENT = 'spent'
const CALLED = 'called'

const boughtOf = (player: Player, { id, dayLimit }: LuckyGoodsRow): number => {
  const { counts, today } = recordsOf(player, SHOP)
  return (dayLimit ? today : counts)[id] ?? 0
}
function buy(player: Player, id: string): void {
  const goods = findRow('NYShopCfg', id)
  if (!goods || goods.openDay > openDay(player.game)) throw new Refusal('e_param')
  const { cost, itemId, count, dayLimit, limitCount } = goods
  const limit = dayLimit ?? limitCount
  if (limit && boughtOf(player, goods) >= limit) throw new Refusal('e_stock')
  sell(player, { things: cost }, [[itemId, count]])
  addCount(player, SHOP, id)
  addCount(player, SHOP, SPENT, cost[0]?.[1])
}
/** How often the player can call the dragon now, and the bags that he has spent toward the next call. */
function callsOf(player: Player): [calls: number, progress: number] {
  const { [SPENT]: spent = 0, [CALLED]: called = 0 } = recordsOf(player, SHOP).counts
  return [Math.floor(spent / BAGS_PER_CALL) - called, spent % BAGS_PER_CALL]
}
/** Gives a present of the dragon, by mail if the bag is full. Returns its id. */
function callDragon(player: Player): number {
  const [blessing] = draw(player, { id: SHOP, prizes: blessings })
  if (!blessing) throw new Refusal('e_fail')
  addCount(player, SHOP, CALLED)
  deliver(player, { title: '祥龙赐福', text: ['mail_drawn', '祥龙赐福'], things: blessing.things })
  return blessing.id
}

export default feature({
  pages: {
    [CART]: {
      panel(player) {
        const { counts } = recordsOf(player, CART)
        return { list: table('NYCartCfg').map(({ id }) => ({ id, count: counts[id] ?? 0 })) }
      },
    },
    [SHOP]: {
      isDue: player => callsOf(player)[0] > 0,
      panel: player => ({
        count: callsOf(player).join(),
        list: [
          ...table('NYShopCfg').map(goods => ({ id: goods.id, count: boughtOf(player, goods) })),
          { id: ANY_REWARD, status: callsOf(player)[0] > 0 ? Active_CanGet : Active_NotGet },
        ],
      }),
    },
  },
  /** The presents of the calls that the player hasn't made by the end. */
  earned(player, activity, isOver) {
    if (activity !== SHOP || !isOver) return []
    const [calls] = callsOf(player)
    if (!calls) return []
    addCount(player, SHOP, CALLED, calls)
    return draw(player, { id: SHOP, prizes: blessings }, calls).flatMap(({ things }) => things)
  },
  bounds: { [ProtoId.C_272]: { ...defaultBounds, isCounted: true } },
  requests: {
    /** Buys a cart of goods. */
    [ProtoId.C_272](player, { id, goods }) {
      if (id !== CART) throw new Refusal('e_param')
      buyCart(player, goods)
      return null
    },
    /** Buys goods for lucky bags. */
    [ProtoId.C_277](player, { id, goods }) {
      if (id !== SHOP) throw new Refusal('e_param')
      needActivity(player, SHOP)
      buy(player, goods)
      return null
    },
    /** Calls the dragon. */
    [ProtoId.C_281](player) {
      needActivity(player, SHOP)
      if (callsOf(player)[0] <= 0) throw new Refusal('e_calls')
      return { id: callDragon(player) }
    },
  },
})
