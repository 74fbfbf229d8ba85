import { rows } from '../rows'
import { fabao } from '../wings/kinds'
import { bondSkills } from '../wings/rows'

export default rows(
  'FabaoFettersSkillCfg',
  { key: ['skillId'], points: { skillId: 'FakeSkillCfg' } },
  bondSkills(fabao),
)
