import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { all, first, grouped, type Id, rows, withItem } from '../../core/rowQueries'
import './tables'

/** The rows of the slots, by their constellation. */
export function getXingXiuTypes() {
  return grouped(rows('XingXiuOpenCfg'), row => row.type)
}
/** The set to which a piece belongs. */
export function getXingXiuSultCfgById(itemId: Id) {
  return withItem('XingXiuSuitCfg', itemId)
}
/** A parameter of the constellations (`XingXiuConstCfg`). */
export function getXingXiuConst(name: string) {
  return DataManager.getData('XingXiuConstCfg', name)?.value
}
/** The tiers of a constellation's set bonus. */
export function getXingXiuSuitByType(type: Id) {
  return all('XingXiuSuitCfg', { type }).map(row => row.lv)
}
/** The places of the constellation to which a place belongs. */
export function getXingXiuPlaces(place: Id) {
  const ownRow = DataManager.getData('XingXiuOpenCfg', place)
  return ownRow ? all('XingXiuOpenCfg', { type: ownRow.type }).map(row => row.place) : []
}
/** The constellation that must be complete before one opens; -1 for the first. */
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
/** The constellations that the player can raise. */
export const openTypes = (): number[] => [...getXingXiuTypes().keys()].filter(isOpen)
