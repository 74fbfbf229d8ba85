// The skills of bonds between wings (翅膀羁绊) whose members all have enough stars.
import { wing } from '../character/wings/kinds'
import { bondSkillRows } from '../character/wings/rows'
import { rows } from '../rows'

export default rows(
  'WingFettersSkillCfg',
  { key: ['skillId'], references: { skillId: 'FakeSkillCfg' } },
  bondSkillRows(wing),
)
