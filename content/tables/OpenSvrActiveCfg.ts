import { activityRows } from '../activities'
import { rows } from '../rows'

export default rows('OpenSvrActiveCfg', activityRows)
