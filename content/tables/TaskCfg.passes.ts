// The tasks that raise battle passes (通行证, 战令).
import { passTasks } from '../activities/plans/passes'
import { rows } from '../rows'

export default rows('TaskCfg', passTasks)
