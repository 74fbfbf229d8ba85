import { planRows } from '../activities/plans/investments'
import { rows } from '../rows'

export default rows('TouziAllCfg', { references: { id: 'OpenSvrActiveCfg' } }, planRows())
