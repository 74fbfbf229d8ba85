import { all, type Id } from '../../core/rowQueries'

export function getHBRecycleByType(type: Id, openDay: number) {
  return all('HBRecycleCfg', { type }).filter(
    row => row.openDay === undefined || Number(row.openDay) >= openDay,
  )
}
