import { trialTasks } from '../events/newYear'
import { rows } from '../rows'

export default rows('TaskCfg', trialTasks)
