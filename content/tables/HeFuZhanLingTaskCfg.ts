import { ofMerged } from '../activities/plans/passes'
import { rows } from '../rows'

export default rows('HeFuZhanLingTaskCfg', { references: { taskId: 'TaskCfg' } }, ofMerged.tasks)
