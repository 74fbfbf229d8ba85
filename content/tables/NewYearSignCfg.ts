import { signRows } from '../events/newYear'
import { rows } from '../rows'

export default rows('NewYearSignCfg', { references: { rewards: 'ItemCfg' } }, signRows)
