// The side stories (支线任务).
import { rows } from '../rows'
import { tales } from '../story/side'
import { sideTasks } from '../story/tell'
import { mainLine } from './TaskCfg.main'

export default rows(
  'TaskCfg',
  { references: { relayNpcId: 'NpcCfg', after: 'TaskCfg' } },
  tales.flatMap(tale => sideTasks(tale, mainLine)),
)
