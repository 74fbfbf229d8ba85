// The welfare bosses (福利首领), with their maps and prizes.
import { gift, RESPAWN_MINUTES, share, squares } from '../bosses/welfare'
import { rows } from '../rows'

export default rows(
  'FuLiBossCfg',
  { references: { mapId: 'MapCfg', monsterIds: 'MonsterCfg', reward: 'ItemCfg', share: 'ItemCfg' } },
  squares.map(({ map, boss, level, day }, i) => ({
    id: i + 1,
    openDay: day,
    mapId: map,
    bossId: boss,
    monsterIds: boss,
    reliveTime: RESPAWN_MINUTES,
    reward: gift(level),
    share: share(level),
  })),
)
