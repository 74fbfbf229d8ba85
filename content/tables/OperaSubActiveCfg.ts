import { rewardsOf } from '../activities/rows'
import { rows } from '../rows'

export default rows(
  'OperaSubActiveCfg',
  { points: { pid: ['OperaActiveCfg', 'OpenSvrActiveCfg'], awardMagicPars: 'ItemCfg' } },
  rewardsOf({ isOpera: true }),
)
