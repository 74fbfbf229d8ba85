import { all, first, type Id } from '../../core/rowQueries'

/** The floor of the trial tower that is on a map. */
export function getTianguanDataByMapId(mapId: Id) {
  return first('TianGuanCfg', { mapId })
}
/** The free rolls a day in the gem tower. */
export function getBaoShiTaMaxFree(): number {
  return Math.max(0, ...all('BaoShiTaCfg', { money1: 0 }).map(row => Number(row.count)))
}
