// The tasks of the New Year festival (新春佳节).
import { trialTasks } from '../events/newYear'
import { rows } from '../rows'

export default rows('TaskCfg', trialTasks)
