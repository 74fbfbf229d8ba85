import { holiday } from '../events/wheels'
import { rows } from '../rows'

export default rows(
  'FestivalTurntableCfg',
  { points: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  holiday.rows,
)
