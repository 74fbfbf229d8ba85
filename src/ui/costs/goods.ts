// What goods of the shop cost, and how many of them one may buy, wherever they are offered.
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { dailyLimit } from '../../core/limits'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { activeManager } from '../../needs/activeManager'
import { itemManager } from '../../needs/itemManager'
import type { ShopGoods } from '../tables'

/** Activities sell some goods cheaper. */
export function unitPrice({ currPrice, activityDiscount }: ShopGoods): number {
  const [activity, price] = activityDiscount ?? []
  const isCheaper = activity !== undefined && price !== undefined && activeManager.activeOpenByCfg(activity)
  return isCheaper ? price : currPrice
}

/** How many of them the player may buy on this day in all; below 0 there is no limit. */
export const limitToday = (goods: ShopGoods): number =>
  dailyLimit(goods, { day: ServerTimeUtils.getOpenServerDay(), level: GameAPI.me.level })

/** What is left of a limit, else the limit itself; below 0 there is none. */
const left = (count: number | undefined, most: number | undefined): number =>
  count !== undefined && count >= 0 ? count : (most ?? -1)

/** What may still be bought today, ever, and by all players. Below 0 there is no limit. */
const limitsOf = (goods: ShopGoods): readonly [today: number, ever: number, all: number] => [
  left(goods.personLimitCount, limitToday(goods)),
  left(goods.lifeCount, goods.lifeMaxCount),
  left(goods.serverLimitCount, goods.serverLimitMaxCount),
]

/** Nobody sells the player any more of them today, or ever. */
export const isUsedUp = (goods: ShopGoods): boolean => limitsOf(goods).includes(0)

/** The most that one can pay, buy and use. At least 1, so that the server can say what is missing. */
export function mostOf(goods: ShopGoods): number {
  const affordable = Math.floor(GameUtils.getOwnerMoney(goods.moneyType) / unitPrice(goods))
  const useful = Math.floor(itemManager.needFor(goods.itemId) / goods.itemCount)
  const limits = limitsOf(goods).filter(count => count >= 0)
  const most = Math.min(goods.maxBuyCount ?? Number.POSITIVE_INFINITY, affordable, useful, ...limits)
  return Math.max(1, Number.isFinite(most) ? most : 1)
}
