import { ofMerged } from '../activities/plans/passes'
import { rows } from '../rows'

export default rows('HeFuZhanLingTaskCfg', { points: { taskId: 'TaskCfg' } }, ofMerged.tasks)
