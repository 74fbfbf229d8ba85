import { ofMerged } from '../activities/passes'
import { rows } from '../rows'

export default rows('HeFuZhanLingTaskCfg', { points: { taskId: 'TaskCfg' } }, ofMerged.tasks)
