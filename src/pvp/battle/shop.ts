// What the shop of the arena lets the player buy.
import { DataManager } from '../../config/DataManager'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import BattleManager from './BattleManager'
import type { BattleShopRow } from './tables'

const WITHOUT_LIMIT = 999
const OUT = '限购次数已达上限'

/** How many of each were bought, as far as their limit counts. */
type Bought = ReadonlyMap<string, number>

const limitOf = ({ everyCount = 0, lifeMaxCount = 0 }: BattleShopRow): number => everyCount || lifeMaxCount

export const goodsToday = (): BattleShopRow[] =>
  (DataManager.getDatas('BattleShopCfg') ?? []).filter(
    ({ limit_show }) => !limit_show || limit_show <= ServerTimeUtils.getOpenServerDay(),
  )

export function leftOf(row: BattleShopRow, bought: Bought): number {
  const limit = limitOf(row)
  return limit ? Math.max(0, limit - (bought.get(row.itemId) ?? 0)) : WITHOUT_LIMIT
}

export function limitText(row: BattleShopRow, left: number): string {
  const limit = limitOf(row)
  if (!limit) return '不限购'
  if (!left) return OUT
  return `${row.everyCount ? '今日' : '终生'}限购：${left}/${limit}`
}

export function tagOf({ tag, everyCount, lifeMaxCount }: BattleShopRow): string {
  if (tag) return '热卖'
  return everyCount ? '每日' : lifeMaxCount ? '限量' : ''
}

/** Whether the player has got so far in the league. */
export const isReached = ({ rank, level }: BattleShopRow): boolean => {
  const info = BattleManager.battleInfo
  return info !== undefined && info.rank >= rank && info.level >= level
}
