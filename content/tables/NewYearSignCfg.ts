// The days of the New Year's calendar (新春签到), with their rewards.
import { signRows } from '../events/newYear'
import { rows } from '../rows'

export default rows('NewYearSignCfg', { references: { rewards: 'ItemCfg' } }, signRows)
