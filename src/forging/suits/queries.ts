import type { Row } from '../../config/tables'
import { all, holds, type Id, rows, withItem } from '../../core/rowQueries'

export function getEquipSuitDataByItemIds(itemId: Id, weiDu: Id) {
  return all('EquipSuitCfg', { weiDu }).filter(row => holds(row, 'equips', itemId))
}
export function getEquipBaseSuitDataByItemIds(itemId: Id) {
  return rows('EquipSuit2Cfg').filter(row => holds(row, 'equips', itemId))
}
export const getVereDiSuitDataByItemIds = getEquipBaseSuitDataByItemIds
export function getOldSuitCfgByItemId(itemId: Id) {
  return withItem('OldShenBingSuitCfg', itemId)
}
export function getOldMBSuitCfgByItemId(itemId: Id) {
  return withItem('OldMoBingSuitCfg', itemId)
}
/** The suits of a kind by their equipment level; levels without a suit are empty. */
export function getGameBaguaEquipSuit(suitType: Id) {
  const suits: Row<'EquipSuitCfg'>[] = []
  for (const row of all('EquipSuitCfg', { weiDu: 5, suitType })) suits[Number(row.equipLevel)] = row
  return suits
}
