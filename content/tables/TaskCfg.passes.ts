import { passTasks } from '../activities/plans/passes'
import { rows } from '../rows'

export default rows('TaskCfg', passTasks)
