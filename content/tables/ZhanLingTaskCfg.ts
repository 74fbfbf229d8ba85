// The tasks that raise the battle pass (通行证).
import { serverPass } from '../activities/plans/passes'
import { rows } from '../rows'

export default rows('ZhanLingTaskCfg', { references: { taskId: 'TaskCfg' } }, serverPass.tasks)
