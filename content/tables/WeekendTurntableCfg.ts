import { rows } from '../rows'
import { weekend } from '../wheels'

export default rows(
  'WeekendTurntableCfg',
  { points: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  weekend.rows,
)
