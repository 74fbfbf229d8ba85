import { rows } from '../rows'
import { slayerSteps } from '../story/slayers'

export default rows(
  'TaskTulong',
  { points: { taskIds: 'TaskCfg', rewards: ['ItemCfg', 'EquipCfg'] } },
  slayerSteps,
)
