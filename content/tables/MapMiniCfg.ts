// The bosses that the map window marks.
import type { MapMiniRow } from '../../src/world/tables'
import { rows } from '../rows'

interface Mark {
  id: string
  map: string
  /** The row of the boss in `MonsterCfg`, if it has another id than the mark. */
  monster?: string
  at: readonly [x: number, y: number]
}
/** The mark of a boss at a cell of a map. */
export const boss = ({ id, map, monster = id, at: [x, y] }: Mark): MapMiniRow => ({
  id,
  mapId: map,
  monsterId: monster,
  pos: [[x, y]],
  refreshmonsterId: monster,
  color: '#ff9600',
  bossNameGray: 1,
})

export default rows('MapMiniCfg', { references: { mapId: 'MapCfg', monsterId: 'MonsterCfg' } }, [
  boss({ id: '2', map: 'm3011', monster: '301201', at: [30, 14] }),
])
