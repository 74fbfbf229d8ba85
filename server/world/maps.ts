import { findRow } from '../../content/tables'
import type { Place } from '../base/Role'
import { gridOf } from './grids'

/** The map where new characters begin, and where players go whose map no longer exists. */
export const home = 'm1011'

/** Whether players of all servers meet on a map. Such maps are played on the cross-server server. */
export const isAbroad = (map: string): boolean => findRow('MapCfg', map)?.iscross === 1

/** Whether a map is entered and left by request. Each player has a copy of his own, unless `isShared`. */
export const isInstance = (map: string): boolean => findRow('MapCfg', map)?.isSpecial === 1

/** Whether all players share one copy of a map. */
export const isShared = (map: string): boolean => !isInstance(map) || findRow('MapCfg', map)?.isShared === 1

/** Whether a map has floors, each a copy for the players on it. */
export const hasFloors = (map: string): boolean => findRow('MapCfg', map)?.hasFloors === 1

/** Where a player arrives on a map if nothing else says where. */
export function entrance(map: string): Place {
  const { enterX = 0, enterY = 0 } = findRow('MapCfg', map) ?? {}
  const grid = gridOf(map)
  return { map, x: enterX || grid.cols >> 1, y: enterY || grid.rows >> 1 }
}
