// The skills of bonds between fabao (法宝羁绊) whose members all have enough stars.
import { fabao } from '../character/wings/kinds'
import { bondSkillRows } from '../character/wings/rows'
import { rows } from '../rows'

export default rows(
  'FabaoFettersSkillCfg',
  { key: ['skillId'], references: { skillId: 'FakeSkillCfg' } },
  bondSkillRows(fabao),
)
