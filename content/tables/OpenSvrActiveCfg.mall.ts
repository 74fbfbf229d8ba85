// The supreme mall (至尊商城) as an activity: when it is open.
import { rows } from '../rows'
import { mall } from '../shop/mall'

export default rows('OpenSvrActiveCfg', [mall])
