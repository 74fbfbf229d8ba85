import { goalTasks } from '../activities/plans/goals'
import { rows } from '../rows'

export default rows('TaskCfg', goalTasks)
