// The rewards of the activities in `OpenSvrActiveCfg`.
import { rewardsOf } from '../activities/rows'
import { rows } from '../rows'

export default rows(
  'OpenSvrSubActiveCfg',
  { references: { pid: 'OpenSvrActiveCfg', awardMagicPars: ['ItemCfg', 'EquipCfg'] } },
  rewardsOf(),
)
