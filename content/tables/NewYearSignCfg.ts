import { signRows } from '../newYear'
import { rows } from '../rows'

export default rows('NewYearSignCfg', { points: { rewards: 'ItemCfg' } }, signRows)
