import { recharges } from '../activities'
import { rows } from '../rows'

export default rows('RechargeCfg', recharges)
