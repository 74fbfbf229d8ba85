// The bosses of the hidden maps (隐境), on their maps.
import type { TJBossRow } from '../../src/bosses/tables'
import { hiddenMaps, RESPAWN_MINUTES } from '../bosses/hiddenMaps'
import { rows } from '../rows'

export default rows(
  'TJBossCfg',
  { references: { groupId: 'BossgroupCfg', mapId: 'MapCfg', bossId: 'MonsterCfg', monConfig: 'MonsterCfg' } },
  hiddenMaps.flatMap(({ map, foes }) =>
    foes.map(
      ({ id, group, at }): TJBossRow => ({
        id,
        groupId: group,
        mapId: map,
        bossId: id,
        monConfig: id,
        openTime: RESPAWN_MINUTES,
        at,
      }),
    ),
  ),
)
