// The exchange of seals for treasures while an activity runs (古印兑宝).
import { exchanges } from '../activities/plans/exchange'
import { rows } from '../rows'

export default rows(
  'XianShiDuiHuanCfg',
  { references: { kaiFuActivityId: 'OpenSvrActiveCfg', costItems: 'ItemCfg', rewardItems: 'ItemCfg' } },
  exchanges,
)
