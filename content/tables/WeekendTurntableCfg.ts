// The prizes of the weekend wheel (周末转盘).
import { weekend } from '../events/wheels'
import { rows } from '../rows'

export default rows(
  'WeekendTurntableCfg',
  { references: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  weekend.rows,
)
