import { all, type Id } from '../../core/rowQueries'

/** A random altar of an area. */
export function getJitanCfgByAreaId(areaid: Id) {
  const altars = all('JitanCfg', { areaid })
  return altars[Math.floor(Math.random() * altars.length)]
}
