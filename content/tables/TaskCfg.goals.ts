import { goalTasks } from '../activities/goals'
import { rows } from '../rows'

export default rows('TaskCfg', goalTasks)
