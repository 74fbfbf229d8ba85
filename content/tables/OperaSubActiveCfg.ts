// The rewards of activities that the server starts again and again (运营活动). The activities themselves are in
// `OpenSvrActiveCfg`, like all others.
import { rewardsOf } from '../activities/rows'
import { rows } from '../rows'

export default rows(
  'OperaSubActiveCfg',
  { references: { pid: 'OpenSvrActiveCfg', awardMagicPars: 'ItemCfg' } },
  rewardsOf({ isOpera: true }),
)
