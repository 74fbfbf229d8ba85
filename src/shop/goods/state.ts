// How the goods of the shop stand for the player.
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { isNeedless } from '../../items/things/ours'
import { limitToday } from '../../ui/costs/goods'
import type { ShopGoods } from '../../ui/tables'
import { BOUGHT, type Buyer, isOffered, whyNotYet } from './rules'
import { ShopManager } from './ShopManager'

function buyer(): Buyer {
  const { level, zsLevel: lives, timeLimitAnQiInfos } = GameAPI.me
  const offers = timeLimitAnQiInfos.flatMap(({ id, status }) => (status === BOUGHT ? id : []))
  return { level, lives, day: ServerTimeUtils.getOpenServerDay(), offers }
}

/** A page of the shop, in its order. */
export function goodsOn(type: number): ShopGoods[] {
  const who = buyer()
  return ShopManager.allDatas
    .filter(goods => goods.type === type && goods.isShow === 1 && isOffered(goods, who))
    .sort((a, b) => (a.index ?? 0) - (b.index ?? 0))
}

/** Why it can't be bought, the weightiest reason last looked at. */
export function obstacle(goods: ShopGoods): string {
  const { lifeMaxCount = 0, lifeCount = 0, personLimitCount } = goods
  if (lifeMaxCount > 0 && lifeCount <= 0) return '终身次数已达上限'
  if (personLimitCount === 0) return '限购次数已达上限'
  if (isNeedless([goods.itemId])) return '已拥有'
  const early = whyNotYet(goods, buyer())
  if (early) return early === 'e_shop_level' ? '人物等级未达到' : '开服时间未达到'
  return ''
}

/** What is left of the limit that concerns most. */
export function limitText(goods: ShopGoods): string {
  const { personLimitCount, lifeCount, lifeMaxCount = 0, serverLimitCount, serverLimitMaxCount = 0 } = goods
  if (serverLimitMaxCount > 0) return `全服限购：${serverLimitCount}/${serverLimitMaxCount}`
  if (lifeMaxCount > 0) return `终生限购：${lifeCount}/${lifeMaxCount}`
  const today = limitToday(goods)
  return today > 0 ? `今日限购：${personLimitCount}/${today}` : ''
}

/** The dialog opens for it; what is used up for good the server refuses. */
export const mayChoose = (goods: ShopGoods): boolean =>
  !whyNotYet(goods, buyer()) && goods.personLimitCount !== 0 && !isNeedless([goods.itemId])
