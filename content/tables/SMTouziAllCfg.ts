import { planRows } from '../activities/investments'
import { rows } from '../rows'

export default rows('SMTouziAllCfg', { points: { id: 'OpenSvrActiveCfg' } }, planRows(true))
