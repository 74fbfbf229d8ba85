// The possible drops of the last boss of the guild trial (行会试炼), by the step of its strength. They are the same as those
// of the guild's boss (`FamilyBossRewardCfg`).
import { rows } from '../rows'
import { levelAt, STEPS, treasures } from '../social/guildHunts'

export default rows(
  'BosstestCfg',
  { references: { reward: ['ItemCfg', 'EquipCfg'] } },
  Array.from({ length: STEPS }, (_, i) => ({ id: String(i + 1), reward: treasures(levelAt(i + 1)) })),
)
