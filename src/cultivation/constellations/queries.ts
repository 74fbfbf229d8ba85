import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { all, first, grouped, type Id, rows, withItem } from '../../core/rowQueries'
import './tables'

export function getXingXiuTypes() {
  return grouped(rows('XingXiuOpenCfg'), row => row.type)
}
export function getXingXiuSultCfgById(itemId: Id) {
  return withItem('XingXiuSuitCfg', itemId)
}
export function getXingXiuConst(name: string) {
  return DataManager.getData('XingXiuConstCfg', name)?.value
}
export function getXingXiuSuitByType(type: Id) {
  return all('XingXiuSuitCfg', { type }).map(row => row.lv)
}
/** The places of the constellation to which the row belongs. */
export function getXingXiuPlaces(rowId: Id) {
  const row = DataManager.getData('XingXiuOpenCfg', rowId)
  return row ? all('XingXiuOpenCfg', { type: row.type }).map(({ place }) => place) : []
}
function getXingXiuOpenByType(type: Id): number {
  return first('XingXiuOpenCfg', { type })?.lasttype ?? -1
}

/** The stars of a complete constellation. */
export const MAX_STARS = 10
/** A constellation opens when the one before it has all its stars. */
export function isOpen(type: number): boolean {
  const before = getXingXiuOpenByType(type)
  return before < 0 || (GameAPI.me.xingXiuData[before] ?? 0) >= MAX_STARS
}
export const openTypes = (): number[] => [...getXingXiuTypes().keys()].filter(isOpen)
