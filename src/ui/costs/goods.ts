// Prices and purchase limits of the shop's goods, for all windows that offer them.
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { dailyLimit } from '../../core/limits'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { activeManager } from '../../needs/activeManager'
import { itemManager } from '../../needs/itemManager'
import type { ShopGoods } from '../tables'

/** The price of one pack. Some goods are cheaper during an activity. */
export function unitPrice({ currPrice, activityDiscount }: ShopGoods): number {
  const [activity, price] = activityDiscount ?? []
  const isCheaper = activity !== undefined && price !== undefined && activeManager.activeOpenByCfg(activity)
  return isCheaper ? price : currPrice
}

/** The number of packs that a player may buy per day. Below 0 there is no limit. */
export const limitToday = (goods: ShopGoods): number =>
  dailyLimit(goods, { day: ServerTimeUtils.getOpenServerDay(), level: GameAPI.me.level })

/** The remaining purchases under a limit, or the whole limit if the server hasn't sent them. Below 0 there is no limit. */
const remaining = (count: number | undefined, limit: number | undefined): number =>
  count !== undefined && count >= 0 ? count : (limit ?? -1)

/** The remaining purchases: today, ever, and by all players together. Below 0 there is no limit. */
const limitsOf = (goods: ShopGoods): readonly [today: number, ever: number, all: number] => [
  remaining(goods.personLimitCount, limitToday(goods)),
  remaining(goods.lifeCount, goods.lifeMaxCount),
  remaining(goods.serverLimitCount, goods.serverLimitMaxCount),
]

/** Whether a limit keeps the player from buying more. */
export const isSoldOut = (goods: ShopGoods): boolean => limitsOf(goods).includes(0)

/**
 * The most packs that the player can pay, may buy and can use. At least 1, so that an attempt shows what is missing.
 */
export function maxPurchase(goods: ShopGoods): number {
  const affordable = Math.floor(GameUtils.getOwnerMoney(goods.moneyType) / unitPrice(goods))
  const useful = Math.floor(itemManager.needFor(goods.itemId) / goods.itemCount)
  const limits = limitsOf(goods).filter(count => count >= 0)
  const max = Math.min(goods.maxBuyCount ?? Number.POSITIVE_INFINITY, affordable, useful, ...limits)
  // free goods may have no maximum at all
  return Math.max(1, Number.isFinite(max) ? max : 1)
}
