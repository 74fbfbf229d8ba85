// The bosses of the hidden maps (隐境) on the map window.
import { hiddenMaps } from '../bosses/hiddenMaps'
import { rows } from '../rows'
import { boss } from './MapMiniCfg'

export default rows(
  'MapMiniCfg',
  { references: { mapId: 'MapCfg', monsterId: 'MonsterCfg' } },
  hiddenMaps.flatMap(({ map, foes }) => foes.map(({ id, at }) => boss({ id, map, at }))),
)
