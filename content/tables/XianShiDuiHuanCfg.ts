import { exchanges } from '../activities/plans/exchange'
import { rows } from '../rows'

export default rows(
  'XianShiDuiHuanCfg',
  { references: { kaiFuActivityId: 'OpenSvrActiveCfg', costItems: 'ItemCfg', rewardItems: 'ItemCfg' } },
  exchanges,
)
