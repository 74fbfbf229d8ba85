// The shop (商城): who can buy which goods, how often, and at what price.
import { findRow, table } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../../src/config/ATT'
import { dailyLimit } from '../../../src/core/limits'
import { BOUGHT, isOffered, whyNotYet } from '../../../src/shop/goods/rules'
import type { ShopGoods } from '../../../src/ui/tables'
import { feature } from '../../feature'
import { openDay } from '../../world/calendar'
import type { Player } from '../../world/Player'
import { needSystem } from '../../world/rules'
import { mayJoin } from '../activities'
import { attributeOf } from '../growth/attributes'
import { Refusal } from '../Refusal'
import { needPrice, sell } from './price'

declare module '../Role' {
  interface Role {
    /** How often the character has bought limited goods, by `shopId`: today, and ever. */
    shopped?: Record<'today' | 'ever', Record<string, number>>
  }
}
declare module '../../disk/Store' {
  interface Kept {
    /** How often all players together have bought goods with a limit for the whole server. */
    sold?: Record<string, number>
  }
}

/** The highest count of one purchase, unless a row says less. */
const MOST = 9999

/** Pages of the shop (`type` of its goods) that open later than the others, with the system that must be open. */
const systems: Record<number, string> = { 2: 'so_jintiao', 5: 'so_rongyu' }

const NO_LIMIT = -1
/** How often goods can still be bought: by the player today, by all players together, and by the player ever. */
type Left = readonly [today: number, all: number, ever: number]

function leftOf({ role, game, lv }: Player, goods: ShopGoods): Left {
  const id = String(goods.shopId)
  const left = (most = NO_LIMIT, count = 0) => (most < 0 ? NO_LIMIT : Math.max(0, most - count))
  return [
    left(dailyLimit(goods, { day: openDay(game), level: lv }), role.shopped?.today[id]),
    left(goods.serverLimitMaxCount, game.store.kept.sold?.[id]),
    left(goods.lifeMaxCount, role.shopped?.ever[id]),
  ]
}

/** The goods in messages, whose fields `count`, `counter` and `type` say how often they can still be bought. */
const entryOf = (player: Player, goods: ShopGoods) => {
  const [today, all, ever] = leftOf(player, goods)
  return { itemId: String(goods.shopId), count: today, counter: all, type: ever }
}

/** Refuses if the player can't buy the goods, or not that many. */
function needOffer(player: Player, goods: ShopGoods, count: number): void {
  const system = systems[goods.type ?? 0]
  if (system) needSystem(player, system)
  const packs = Object.entries(player.role.weaponPacks ?? {})
  const buyer = {
    level: player.lv,
    day: openDay(player.game),
    rebirths: attributeOf(player, ATT.net_zslevel),
    weaponOffers: packs.flatMap(([id, { is }]) => (is === BOUGHT ? id : [])),
  }
  if (!isOffered(goods, buyer)) throw new Refusal('e_param')
  const early = whyNotYet(goods, buyer)
  if (early) throw new Refusal(early)
  // in the order of `Left`
  const reasons = ['e_shop_today', 'e_shop_all', 'e_shop_ever'] as const
  for (const [i, left] of leftOf(player, goods).entries())
    if (left !== NO_LIMIT && count > left) throw new Refusal(reasons[i] ?? 'e_fail')
}

/** The price, which can be lower while an activity runs that is open to the player. */
function priceOf(player: Player, { currPrice, activityDiscount }: ShopGoods): number {
  const [activity = '', price = currPrice] = activityDiscount ?? []
  return mayJoin(player, String(activity)) ? price : currPrice
}

/** Counts a purchase of limited goods. */
function remember(player: Player, { shopId, ...goods }: ShopGoods, count: number): void {
  const { role, game } = player
  const id = String(shopId)
  const add = (counts: Record<string, number>) => (counts[id] = (counts[id] ?? 0) + count)
  const isDaily = (goods.levelLimitCount ?? goods.personLimitMaxCount) !== undefined
  if (isDaily || goods.lifeMaxCount !== undefined) {
    role.shopped ??= { today: {}, ever: {} }
    if (isDaily) add(role.shopped.today)
    if (goods.lifeMaxCount !== undefined) add(role.shopped.ever)
  }
  if (goods.serverLimitMaxCount === undefined) return
  game.store.kept.sold ??= {}
  add(game.store.kept.sold)
  // other players see at once how many are left
  for (const other of game.players.values())
    if (other !== player) other.send(ProtoId.S_522, { list: [entryOf(other, { shopId, ...goods })] })
}

/** Sells goods `count` times. Refuses if the price is now higher than the one that the player was `shown`. */
export function sellGoods(player: Player, shopId: string, count: number, shown = 0): ShopGoods {
  const goods = findRow('ShopCfg', shopId)
  if (!goods || !(count >= 1 && count <= (goods.maxBuyCount ?? MOST))) throw new Refusal('e_param')
  needOffer(player, goods, count)
  const coins = priceOf(player, goods) * count
  needPrice(shown, coins)
  sell(player, { coins, kind: goods.moneyType }, [[String(goods.itemId), goods.itemCount * count]])
  remember(player, goods, count)
  return goods
}

export default feature({
  newDay({ role }) {
    if (role.shopped) role.shopped.today = {}
  },
  grew(player) {
    const limitedByLevel = table('ShopCfg').filter(({ levelLimitCount }) => levelLimitCount)
    player.send(ProtoId.S_522, { list: limitedByLevel.map(goods => entryOf(player, goods)) })
  },

  requests: {
    // the goods, with how many the player can still buy
    [ProtoId.C_522]: player => ({ list: table('ShopCfg').map(goods => entryOf(player, goods)) }),

    // buys goods
    [ProtoId.C_523](player, { shopId, count, price }) {
      const [today, all, ever] = leftOf(player, sellGoods(player, shopId, count, price))
      return { shopId, today, all, ever }
    },
  },
})
