// The bosses of the hunting grounds on the map window.
import { bossId, grounds } from '../grounds'
import { rows } from '../rows'
import { boss } from './MapMiniCfg'

export default rows(
  'MapMiniCfg',
  { references: { mapId: 'MapCfg', monsterId: ['MonsterCfg', 'CollectCfg'] } },
  grounds.map(ground => boss(ground.map, ground.map, bossId(ground), ...ground.places.boss)),
)
