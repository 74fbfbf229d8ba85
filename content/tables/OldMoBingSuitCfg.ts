import { demonic, suitRows } from '../legacy'
import { rows } from '../rows'
import { gearSets } from '../sets'

export default rows(
  'OldMoBingSuitCfg',
  { key: ['type', 'equipLevel'], points: { equips: 'EquipCfg', skill: 'FakeSkillCfg' } },
  suitRows(gearSets.demons, demonic),
)
