import { hiddenMaps } from '../bosses/hiddenMaps'
import { rows } from '../rows'
import { references } from './MonsterCfg'

// As they are at first; they grow with those who come.
export default rows(
  'MonsterCfg',
  { references },
  hiddenMaps.flatMap(({ from, foes }) => foes.map(({ row }) => row(from))),
)
