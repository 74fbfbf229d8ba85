import { rows } from '../rows'
import { holiday } from '../wheels'

export default rows(
  'FestivalTurntableCfg',
  { points: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  holiday.rows,
)
