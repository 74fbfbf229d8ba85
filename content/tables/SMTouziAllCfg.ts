import { planRows } from '../activities/plans/investments'
import { rows } from '../rows'

export default rows('SMTouziAllCfg', { references: { id: 'OpenSvrActiveCfg' } }, planRows({ ofGods: true }))
