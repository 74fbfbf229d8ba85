import { ofServer } from '../activities/plans/passes'
import { rows } from '../rows'

export default rows('ZhanLingTaskCfg', { points: { taskId: 'TaskCfg' } }, ofServer.tasks)
