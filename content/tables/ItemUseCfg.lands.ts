// Quick use (快捷使用) of the tickets for the thrones.
import { EVERY_JOB } from '../../src/config/enums'
import { tickets } from '../bosses/lands'
import { rows } from '../rows'

export default rows(
  'ItemUseCfg',
  { references: { id: 'ItemCfg' } },
  tickets.map(({ id }) => ({ id, master: EVERY_JOB, levelUpCheck: 1 as const })),
)
