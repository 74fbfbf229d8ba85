// The tasks behind the goals of the first seven days (七日成神).
import { goalTasks } from '../activities/plans/goals'
import { rows } from '../rows'

export default rows('TaskCfg', goalTasks)
