// The tasks that raise the battle pass after a merge (合服战令).
import { mergePass } from '../activities/plans/passes'
import { rows } from '../rows'

export default rows('HeFuZhanLingTaskCfg', { references: { taskId: 'TaskCfg' } }, mergePass.tasks)
