// The rewards for the number of goals reached in the first seven days (七日成神).
import { prizeRows } from '../activities/plans/goals'
import { rows } from '../rows'

export default rows(
  'SevenDayBeGodListCfg',
  { references: { itemCommon: { to: 'ItemCfg', ids: ([item]) => [item] } } },
  prizeRows,
)
