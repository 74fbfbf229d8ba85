import { washRows } from '../forging/washing'
import { rows } from '../rows'

export default rows(
  'SMXiLianCfg',
  { key: ['weiDu', 'part', 'magic', 'level'], references: { needItem: 'ItemCfg' } },
  washRows(),
)
