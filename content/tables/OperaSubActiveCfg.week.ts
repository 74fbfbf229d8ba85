// The rewards of the week's activities.
import { weekRows } from '../activities/plans/week'
import { rows } from '../rows'

export default rows(
  'OperaSubActiveCfg',
  { references: { pid: 'OpenSvrActiveCfg', awardMagicPars: 'ItemCfg' } },
  weekRows,
)
