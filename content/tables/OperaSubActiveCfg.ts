import { rewardsOf } from '../activities/rows'
import { rows } from '../rows'

export default rows(
  'OperaSubActiveCfg',
  { references: { pid: ['OperaActiveCfg', 'OpenSvrActiveCfg'], awardMagicPars: 'ItemCfg' } },
  rewardsOf({ isOpera: true }),
)
