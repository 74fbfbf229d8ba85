import { rows } from '../rows'
import { washRows } from '../washing'

export default rows(
  'SMXiLianCfg',
  { key: ['weiDu', 'part', 'magic', 'level'], points: { needItem: 'ItemCfg' } },
  washRows(),
)
