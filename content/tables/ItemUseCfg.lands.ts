// Quick use (快捷使用) of the tickets for the thrones.
import { EVERY_JOB } from '../../src/config/enums'
import type { Row } from '../../src/config/tables'
import { tickets } from '../bosses/lands'
import { rows } from '../rows'

export default rows(
  'ItemUseCfg',
  { references: { id: 'ItemCfg' } },
  tickets.map(({ id }): Row<'ItemUseCfg'> => ({ id, master: EVERY_JOB, levelUpCheck: 1 })),
)
