// The prizes of the holiday wheel (节日转盘).
import { holiday } from '../events/wheels'
import { rows } from '../rows'

export default rows(
  'FestivalTurntableCfg',
  { references: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  holiday.rows,
)
