import { rewardsOf } from '../activities'
import { rows } from '../rows'

export default rows(
  'OpenSvrSubActiveCfg',
  { points: { pid: 'OpenSvrActiveCfg', awardMagicPars: ['ItemCfg', 'EquipCfg'] } },
  rewardsOf(false),
)
