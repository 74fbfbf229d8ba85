// The chapters of the demon slayers (屠魔任务), step by step.
import { rows } from '../rows'
import { slayerSteps } from '../story/slayers'

export default rows(
  'TaskTulong',
  { references: { taskIds: 'TaskCfg', rewards: ['ItemCfg', 'EquipCfg'] } },
  slayerSteps,
)
