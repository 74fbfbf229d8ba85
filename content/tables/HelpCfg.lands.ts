// Where players find the charts of hidden maps (隐境) and the tickets for the thrones (主宰殿).
import { charts } from '../bosses/charts'
import { tickets } from '../bosses/lands'
import { rows } from '../rows'
import { atBoss, groundsWhereBossDrops } from '../world/helps'
import { help } from './HelpCfg'

export default rows(
  'HelpCfg',
  { references: { showId: 'ItemCfg' } },
  [...charts, ...tickets].map(({ id }) => help(id, atBoss(groundsWhereBossDrops(id)[0]))),
)
