// The prizes of the New Year's wheel (新春转盘).
import { newYear } from '../events/wheels'
import { rows } from '../rows'

export default rows(
  'NYWheelCfg',
  { references: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  newYear.rows,
)
