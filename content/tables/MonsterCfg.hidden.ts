// The bosses of the hidden maps (隐境), at their initial strength. They grow with the players who come.
import { hiddenMaps } from '../bosses/hiddenMaps'
import { rows } from '../rows'
import { references } from './MonsterCfg'

export default rows(
  'MonsterCfg',
  { references },
  hiddenMaps.flatMap(({ from, foes }) => foes.map(({ row }) => row(from))),
)
