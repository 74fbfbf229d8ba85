import { rows } from '../rows'
import { vipTasks } from '../story/members'
import { slayerTasks } from '../story/slayers'

export default rows('TaskCfg', [...vipTasks.flat(), ...slayerTasks])
