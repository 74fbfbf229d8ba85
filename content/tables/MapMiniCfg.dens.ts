// The bosses of the dens on the map window.
import { dens } from '../bosses/dens'
import { rows } from '../rows'
import { boss } from './MapMiniCfg'

export default rows(
  'MapMiniCfg',
  { references: { mapId: 'MapCfg', monsterId: 'MonsterCfg' } },
  dens.flatMap(({ map, holders }) => holders.map(({ id, at }) => boss({ id, map, at }))),
)
