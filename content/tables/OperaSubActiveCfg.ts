// The rewards of activities that the server starts again and again (运营活动).
import { rewardsOf } from '../activities/rows'
import { rows } from '../rows'

export default rows(
  'OperaSubActiveCfg',
  { references: { pid: ['OperaActiveCfg', 'OpenSvrActiveCfg'], awardMagicPars: 'ItemCfg' } },
  rewardsOf({ isOpera: true }),
)
