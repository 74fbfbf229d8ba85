// The tasks of VIP levels and of the demon slayers (屠魔任务).
import { rows } from '../rows'
import { vipTasks } from '../story/members'
import { slayerTasks } from '../story/slayers'

export default rows('TaskCfg', [...vipTasks.flat(), ...slayerTasks])
