import { prizeRows } from '../activities/plans/goals'
import { rows } from '../rows'

export default rows(
  'SevenDayBeGodListCfg',
  { references: { itemCommon: { to: 'ItemCfg', ids: ([item]) => [item] } } },
  prizeRows,
)
