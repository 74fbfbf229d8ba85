import { rows } from '../rows'
import { dailyTasks, loopTasks } from '../story/errands'

export default rows('TaskCfg', { references: { relayNpcId: 'NpcCfg', resIds: 'MonsterCfg' } }, [
  ...dailyTasks,
  ...loopTasks,
])
