import { planRows } from '../activities/plans/investments'
import { rows } from '../rows'

export default rows('TouziAllCfg', { points: { id: 'OpenSvrActiveCfg' } }, planRows())
