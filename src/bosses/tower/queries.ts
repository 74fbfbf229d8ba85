import { all, first, type Id } from '../../core/rowQueries'

export function getTianguanDataByMapId(mapId: Id) {
  return first('TianGuanCfg', { mapId })
}
/** How often the dice of the gem tower roll for nothing. */
export function getBaoShiTaMaxFree(): number {
  return Math.max(0, ...all('BaoShiTaCfg', { money1: 0 }).map(row => Number(row.count)))
}
