// The prices of gifts that are sold for money.
import { recharges } from '../activities/rows'
import { rows } from '../rows'

export default rows('RechargeCfg', recharges)
