import { weekRows } from '../activities/plans/week'
import { rows } from '../rows'

export default rows(
  'OperaSubActiveCfg',
  { points: { pid: 'OpenSvrActiveCfg', awardMagicPars: 'ItemCfg' } },
  weekRows,
)
