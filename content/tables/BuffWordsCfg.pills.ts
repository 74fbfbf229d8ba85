// The names and descriptions of the buffs of experience pills (经验丹).
import { buffOf, pills } from '../items/pills'
import { rows } from '../rows'

export default rows(
  'BuffWordsCfg',
  { references: { id: 'BuffCfg' } },
  pills.map(({ factor, name, adds }) => ({
    id: buffOf(factor),
    name,
    desc2: `击败妖兽多得${adds}经验`,
  })),
)
