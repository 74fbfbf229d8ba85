// The investments (投资) and the fund of the sky tower (通天基金): how each is paid.
import { ordinaryPlans } from '../activities/plans/investments'
import { rows } from '../rows'

export default rows('TouziAllCfg', { references: { id: 'OpenSvrActiveCfg' } }, ordinaryPlans)
