import { recharges } from '../activities/rows'
import { rows } from '../rows'

export default rows('RechargeCfg', recharges)
