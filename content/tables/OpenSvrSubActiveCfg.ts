import { rewardsOf } from '../activities/rows'
import { rows } from '../rows'

export default rows(
  'OpenSvrSubActiveCfg',
  { points: { pid: 'OpenSvrActiveCfg', awardMagicPars: ['ItemCfg', 'EquipCfg'] } },
  rewardsOf(),
)
