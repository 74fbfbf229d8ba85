import { goalRows } from '../activities/plans/goals'
import { rows } from '../rows'

export default rows(
  'SevenDayBeGodCfg',
  { points: { taskId: 'TaskCfg', itemCommon: { to: 'ItemCfg', ids: ([item]) => [item] } } },
  goalRows,
)
