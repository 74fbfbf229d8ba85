import { DataManager } from '../../config/DataManager'
import { all, first, grouped, type Id, rows, withItem } from '../../core/rowQueries'

interface XingXiuOpenRow {
  type: number
  place: number
  lasttype?: number
}
declare module '../../config/tables' {
  interface Tables {
    XingXiuOpenCfg: XingXiuOpenRow
  }
}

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
export function getXingXiuOpenByType(type: Id): number {
  return first('XingXiuOpenCfg', { type })?.lasttype ?? -1
}
