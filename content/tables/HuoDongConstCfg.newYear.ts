// The god of wealth at New Year (新春佳节): which share of recharges he pays back.
import { wealthConstants } from '../events/newYear'
import { params } from '../rows'

export default params('HuoDongConstCfg', wealthConstants)
