// The daily tasks (日常任务) and the demon tasks (除魔任务).
import { rows } from '../rows'
import { dailyTasks, loopTasks } from '../story/errands'

export default rows('TaskCfg', { references: { relayNpcId: 'NpcCfg', resIds: 'MonsterCfg' } }, [
  ...dailyTasks,
  ...loopTasks,
])
