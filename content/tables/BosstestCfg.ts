import { rows } from '../rows'
import { levelAt, STEPS, treasures } from '../social/guildHunts'

export default rows(
  'BosstestCfg',
  { references: { reward: ['ItemCfg', 'EquipCfg'] } },
  Array.from({ length: STEPS }, (_, i) => ({ id: String(i + 1), reward: treasures(levelAt(i + 1)) })),
)
