// The bosses of the hidden maps (隐境), on their maps.
import { hiddenMaps, RESPAWN_MINUTES } from '../bosses/hiddenMaps'
import { rows } from '../rows'

export default rows(
  'TJBossCfg',
  { references: { groupId: 'BossgroupCfg', mapId: 'MapCfg', bossId: 'MonsterCfg', monConfig: 'MonsterCfg' } },
  hiddenMaps.flatMap(({ map, foes }) =>
    foes.map(({ id, group, at }) => ({
      id,
      groupId: group,
      mapId: map,
      bossId: id,
      monConfig: id,
      openTime: RESPAWN_MINUTES,
      at,
    })),
  ),
)
