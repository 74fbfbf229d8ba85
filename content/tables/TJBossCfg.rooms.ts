// The bosses of the gem rooms (宝石密室), on their maps.
import type { TJBossRow } from '../../src/bosses/tables'
import { gemRooms, rooms } from '../bosses/gemRooms'
import { rows } from '../rows'

export default rows(
  'TJBossCfg',
  { references: { groupId: 'BossgroupCfg', mapId: 'MapCfg', bossId: 'MonsterCfg', monConfig: 'MonsterCfg' } },
  rooms.map(
    ({ map, keeper: { id, group } }): TJBossRow => ({
      id: `${id}_${map}`,
      groupId: group,
      mapId: map,
      bossId: id,
      monConfig: id,
      openTime: gemRooms.back,
      at: gemRooms.place.boss,
    }),
  ),
)
