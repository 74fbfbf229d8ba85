// The bosses of the hunting grounds on the map window.
import { bossId, grounds } from '../grounds'
import { rows } from '../rows'
import { boss } from './MapMiniCfg'

export default rows(
  'MapMiniCfg',
  { references: { mapId: 'MapCfg', monsterId: 'MonsterCfg' } },
  // each ground has one boss, so the mark can have the id of the map
  grounds.map(ground =>
    boss({ id: ground.map, map: ground.map, monster: bossId(ground), at: ground.places.boss }),
  ),
)
