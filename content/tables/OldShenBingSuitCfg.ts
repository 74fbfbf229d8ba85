import { divine, suitRows } from '../legacy'
import { rows } from '../rows'
import { gearSets } from '../sets'

export default rows(
  'OldShenBingSuitCfg',
  { key: ['type', 'equipLevel'], points: { equips: 'EquipCfg', skill: 'FakeSkillCfg' } },
  suitRows(gearSets.legacy, divine),
)
