import { ofServer } from '../activities/plans/passes'
import { rows } from '../rows'

export default rows('ZhanLingTaskCfg', { references: { taskId: 'TaskCfg' } }, ofServer.tasks)
