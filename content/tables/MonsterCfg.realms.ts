// The bosses of the moonlit island and the secret realm (苍月岛, 太古秘境), at their initial strength. They grow with the
// players who come.
import { island, lords, quarries } from '../bosses/secretRealms'
import { rows } from '../rows'
import { references } from './MonsterCfg'

export default rows(
  'MonsterCfg',
  { references },
  [...quarries.flatMap(({ foes }) => foes), ...lords.map(({ foe }) => foe)].map(({ row }) =>
    row(island.opens),
  ),
)
