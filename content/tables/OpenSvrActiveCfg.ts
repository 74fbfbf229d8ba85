import { activityRows } from '../activities/rows'
import { rows } from '../rows'

export default rows('OpenSvrActiveCfg', activityRows)
