import { tickets } from '../bosses/lands'
import { rows } from '../rows'

export default rows(
  'ItemUseCfg',
  { references: { id: 'ItemCfg' } },
  tickets.map(({ id }) => ({ id, master: 3, levelUpCheck: 1 as const })),
)
