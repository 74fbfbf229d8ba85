import { BACK, gift, share, squares } from '../bosses/welfare'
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
    reliveTime: BACK,
    reward: gift(level),
    share: share(level),
  })),
)
