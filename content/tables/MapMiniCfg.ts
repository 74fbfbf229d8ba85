// The bosses that the map window marks.
import type { MapMiniRow } from '../../src/world/tables'
import { rows } from '../rows'

/** The mark of a boss at a cell of a map. */
export const boss = (id: string, mapId: string, monsterId: string, x: number, y: number): MapMiniRow => ({
  id,
  mapId,
  monsterId,
  pos: [[x, y]],
  refreshmonsterId: monsterId,
  color: '#ff9600',
  bossNameGray: 1,
})

export default rows(
  'MapMiniCfg',
  { references: { mapId: 'MapCfg', monsterId: ['MonsterCfg', 'CollectCfg'] } },
  [boss('2', 'm3011', '301201', 30, 14)],
)
