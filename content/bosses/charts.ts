// The charts (秘图) that open hidden maps.
import type { Drop } from '../../src/world/tables'

export interface Chart {
  id: string
  map: string
  /** The name of the map. */
  name: string
  /** The number of the ticket that a player holds while the map is open to him. */
  ticket: number
  /** The level from which on bosses drop the chart, and players may read it. */
  from: number
}
export const charts: readonly Chart[] = [
  { id: '291731', map: 'm3701', name: '迷雾石窟', ticket: 101, from: 55 },
  { id: '291732', map: 'm3702', name: '沉星古墓', ticket: 102, from: 110 },
  { id: '291733', map: 'm3703', name: '归墟旧殿', ticket: 103, from: 170 },
]
/** The name of the chart as an item. */
export const nameOf = ({ name }: Chart): string => `${name}秘图`

/** Chance in percent that a boss drops a chart. */
const CHANCE = 5
/** The chart among the drops of a boss: the one of the highest map for its level. */
export const chartsAt = (level: number): Drop[] =>
  charts
    .filter(({ from }) => from <= level)
    .slice(-1)
    .map(({ id }) => [id, CHANCE])
