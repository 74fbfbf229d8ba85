// The activities that run for some days (限时活动), after the opening or a merge of the server, or on fixed dates.
import { activityRows } from '../activities/rows'
import { rows } from '../rows'

export default rows('OpenSvrActiveCfg', activityRows)
