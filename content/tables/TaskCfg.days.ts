import { rows } from '../rows'
import { dailyTasks, loopTasks } from '../story/errands'

export default rows('TaskCfg', { points: { relayNpcId: 'NpcCfg', resIds: 'MonsterCfg' } }, [
  ...dailyTasks,
  ...loopTasks,
])
