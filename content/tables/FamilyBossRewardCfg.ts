// The possible drops of the guild's boss (行会首领), by the step of its strength.
import { rows } from '../rows'
import { levelAt, STEPS, treasures } from '../social/guildHunts'

export default rows(
  'FamilyBossRewardCfg',
  { references: { reward: ['ItemCfg', 'EquipCfg'] } },
  Array.from({ length: STEPS }, (_, i) => ({ id: String(i + 1), reward: treasures(levelAt(i + 1)) })),
)
