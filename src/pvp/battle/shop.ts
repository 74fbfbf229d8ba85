// The goods in the shop of the arenas, and their limits.
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { itemRow } from '../../items/things/rows'
import BattleManager from './BattleManager'
import type { BattleShopRow } from './tables'

/** The pieces that are left of goods without a limit. */
const WITHOUT_LIMIT = 999
const SOLD_OUT = '限购次数已达上限'

/** The first tier of each rank of the league. */
const [FIRST_LEVEL, FIRST_STAR] = [5, 1]

/** How many pieces of each item the player has bought: today for items with a daily limit, or else ever. */
type Bought = ReadonlyMap<string, number>

const limitOf = ({ everyCount = 0, lifeMaxCount = 0 }: BattleShopRow): number => everyCount || lifeMaxCount

export const goodsToday = (): BattleShopRow[] =>
  rows('BattleShopCfg').filter(
    ({ limit_show }) => !limit_show || limit_show <= ServerTimeUtils.getOpenServerDay(),
  )

/** How many pieces the player can still buy. */
export function leftOf(row: BattleShopRow, bought: Bought): number {
  const limit = limitOf(row)
  return limit ? Math.max(0, limit - (bought.get(row.itemId) ?? 0)) : WITHOUT_LIMIT
}

export function limitText(row: BattleShopRow, left: number): string {
  const limit = limitOf(row)
  if (!limit) return '不限购'
  if (!left) return SOLD_OUT
  return `${row.everyCount ? '今日' : '终生'}限购：${left}/${limit}`
}

/** The text in the corner of the goods. */
export function tagOf({ tag, everyCount, lifeMaxCount }: BattleShopRow): string {
  if (tag) return '热卖'
  if (everyCount) return '每日'
  return lifeMaxCount ? '限量' : ''
}

/** The tier or the level that the player still needs to buy an item; `undefined` if he can buy it. */
export function lackOf({ itemId, rank, level }: BattleShopRow): string | undefined {
  const info = BattleManager.battleInfo
  if (!info || info.rank < rank || info.level < level)
    // the name of the first tier of that rank: levels count down from 5
    return BattleManager.getBattlePowerNameByStar(rank, FIRST_LEVEL, FIRST_STAR)
  const needLv = itemRow(itemId)?.needLv ?? 0
  return GameAPI.me.level < needLv ? `${needLv}级` : undefined
}
