// The washing of ornaments (神铸洗炼): each attribute at each level, and the price of the next attempt.
import { washRows } from '../forging/washing'
import { rows } from '../rows'

export default rows(
  'SMXiLianCfg',
  { key: ['weiDu', 'part', 'magic', 'level'], references: { needItem: 'ItemCfg' } },
  washRows(),
)
