import { passTasks } from '../activities/passes'
import { rows } from '../rows'

export default rows('TaskCfg', passTasks)
