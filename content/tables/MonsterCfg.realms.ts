import { island, lords, quarries } from '../bosses/secretRealms'
import { rows } from '../rows'
import { references } from './MonsterCfg'

// As they are at first; they grow with those who come.
export default rows(
  'MonsterCfg',
  { references },
  [...quarries.flatMap(({ foes }) => foes), ...lords.map(({ foe }) => foe)].map(({ row }) =>
    row(island.opens),
  ),
)
