import { weekRows } from '../activities/week'
import { rows } from '../rows'

export default rows(
  'OperaSubActiveCfg',
  { points: { pid: 'OpenSvrActiveCfg', awardMagicPars: 'ItemCfg' } },
  weekRows,
)
