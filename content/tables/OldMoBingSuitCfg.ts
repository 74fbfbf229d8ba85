// The set bonuses of demonic weapons (魔兵).
import { demonic, suitRows } from '../character/legacy'
import { gearSets } from '../items/sets'
import { rows } from '../rows'

export default rows(
  'OldMoBingSuitCfg',
  { key: ['type', 'equipLevel'], references: { equips: 'EquipCfg', skill: 'FakeSkillCfg' } },
  suitRows(gearSets.demons, demonic),
)
