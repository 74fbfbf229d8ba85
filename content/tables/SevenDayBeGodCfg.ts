// The goals of a character's first seven days (七日成神).
import { goalRows } from '../activities/plans/goals'
import { rows } from '../rows'

export default rows(
  'SevenDayBeGodCfg',
  { references: { taskId: 'TaskCfg', itemCommon: { to: 'ItemCfg', ids: ([item]) => [item] } } },
  goalRows,
)
