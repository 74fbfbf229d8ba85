import { DataManager } from '../../config/DataManager'
import type { Row } from '../../config/tables'
import { DataAPI } from '../../core/DataAPI'
import { GameAPI } from '../../core/GameAPI'
import { first, type Id } from '../../core/rowQueries'

/** Each kind of divine-power equipment has ten slots, 0 to 9. */
export function getShenQuanCfgPos(type: number, slot: number): number {
  return 10 * (type - 1) + slot
}
function shenQuanLevels(type: number): number[] {
  return Array.from({ length: 10 }, (_, slot) =>
    Number(DataAPI.getShenQuanDataByPos(getShenQuanCfgPos(type, slot))?.level ?? 0),
  )
}
function shenQuanSuit(type: number, level: number, pieces: 5 | 10) {
  return DataManager.getData('ShenQuanSuitCfg', `${type}_${level || 1}_${pieces}`)
}
/** How many slots are raised, the ten-piece suit at the lowest level, and that level: 0 while it isn't active. */
export function getShenQuanSuitDataByType(
  type: number,
): [count: number, suit: Row<'ShenQuanSuitCfg'> | undefined, level: number] {
  const levels = shenQuanLevels(type)
  const lowest = Math.min(100, ...levels)
  return [levels.filter(level => level > 0).length, shenQuanSuit(type, lowest, 10), lowest]
}
/** The five-piece suit at the level that five slots have reached, and that level: 0 while it isn't active. */
export function getShenQuanTypeSuit5Level(
  type: number,
): [suit: Row<'ShenQuanSuitCfg'> | undefined, level: number] {
  const fifth = Math.min(100, shenQuanLevels(type).sort((a, b) => b - a)[4] ?? 0)
  return [shenQuanSuit(type, fifth, 5), fifth]
}
export function getXianQiCfgByType(type: Id, next = false, atLeast1 = false) {
  const own =
    GameAPI.selfData?.xianQiData.findLast((entry: { type: number }) => entry.type === Number(type))?.level ??
    0
  const star = (own || (atLeast1 ? 1 : 0)) + (next ? 1 : 0)
  return first('XianQiLevelCfg', { star, type })
}
