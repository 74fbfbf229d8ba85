// The set bonuses of divine weapons (神兵).
import { divine, suitRows } from '../character/legacy'
import { gearSets } from '../items/sets'
import { rows } from '../rows'

export default rows(
  'OldShenBingSuitCfg',
  { key: ['type', 'equipLevel'], references: { equips: 'EquipCfg', skill: 'FakeSkillCfg' } },
  suitRows(gearSets.legacy, divine),
)
