// What the shop shows to the player: the goods of a page, and why he can't buy some.
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { isNeedless } from '../../items/things/ours'
import { limitToday } from '../../ui/costs/goods'
import type { ShopGoods } from '../../ui/tables'
import { BOUGHT, type Buyer, isOffered, whyNotYet } from './rules'
import { ShopManager } from './ShopManager'

function ownData(): Buyer {
  const { level, zsLevel: rebirths, timeLimitAnQiInfos } = GameAPI.me
  const weaponOffers = timeLimitAnQiInfos.flatMap(({ id, status }) => (status === BOUGHT ? id : []))
  return { level, rebirths, day: ServerTimeUtils.getOpenServerDay(), weaponOffers }
}

/** The goods on a page of the shop, in their order. */
export function goodsOn(type: number): ShopGoods[] {
  const buyer = ownData()
  return ShopManager.allDatas
    .filter(goods => goods.type === type && goods.isShow === 1 && isOffered(goods, buyer))
    .sort((a, b) => (a.index ?? 0) - (b.index ?? 0))
}

/** Why the player can't buy the goods; empty if he can. */
export function obstacle(goods: ShopGoods): string {
  const { lifeMaxCount = 0, lifeCount = 0, personLimitCount } = goods
  if (lifeMaxCount > 0 && lifeCount <= 0) return '终身次数已达上限'
  if (personLimitCount === 0) return '限购次数已达上限'
  if (isNeedless([goods.itemId])) return '已拥有'
  const early = whyNotYet(goods, ownData())
  if (early) return early === 'e_shop_level' ? '人物等级未达到' : '开服时间未达到'
  return ''
}

/** The text about the limit. Of several limits it shows the one with the widest effect. */
export function limitText(goods: ShopGoods): string {
  const { personLimitCount, lifeCount, lifeMaxCount = 0, serverLimitCount, serverLimitMaxCount = 0 } = goods
  if (serverLimitMaxCount > 0) return `全服限购：${serverLimitCount}/${serverLimitMaxCount}`
  if (lifeMaxCount > 0) return `终生限购：${lifeCount}/${lifeMaxCount}`
  const today = limitToday(goods)
  return today > 0 ? `今日限购：${personLimitCount}/${today}` : ''
}

/**
 * Whether the dialog opens for the goods. It does so even if the limit for ever is reached: then the server refuses.
 */
export const mayChoose = (goods: ShopGoods): boolean =>
  !whyNotYet(goods, ownData()) && goods.personLimitCount !== 0 && !isNeedless([goods.itemId])
