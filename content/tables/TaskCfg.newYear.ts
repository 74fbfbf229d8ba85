import { trialTasks } from '../newYear'
import { rows } from '../rows'

export default rows('TaskCfg', trialTasks)
