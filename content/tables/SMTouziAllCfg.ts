// The investments of gods and demons (神魔投资): how each is paid.
import { plansOfGods } from '../activities/plans/investments'
import { rows } from '../rows'

export default rows('SMTouziAllCfg', { references: { id: 'OpenSvrActiveCfg' } }, plansOfGods)
