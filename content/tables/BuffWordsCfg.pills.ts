import { pills, stateOf } from '../items/pills'
import { rows } from '../rows'

export default rows(
  'BuffWordsCfg',
  { references: { id: 'BuffCfg' } },
  pills.map(({ factor, name, adds }) => ({
    id: stateOf(factor),
    name,
    desc2: `击败妖兽多得${adds}经验`,
  })),
)
