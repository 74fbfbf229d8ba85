// The bosses of the valleys (首领谷) on the map window.
import { posts, regions } from '../bosses/lairs'
import { rows } from '../rows'
import { boss } from './MapMiniCfg'

const valleys = regions.map(({ valley }) => valley.map)

export default rows(
  'MapMiniCfg',
  { references: { mapId: 'MapCfg', monsterId: 'MonsterCfg' } },
  posts
    .filter(({ map }) => valleys.includes(map))
    .map(({ id, map, monster, at }) => boss({ id, map, monster, at })),
)
