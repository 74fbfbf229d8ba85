import { all, type Id } from '../../core/rowQueries'

/** One of the altars of the area. */
export function getJitanCfgByAreaId(areaid: Id) {
  const altars = all('JitanCfg', { areaid })
  return altars[Math.floor(Math.random() * altars.length)]
}
