import { rows } from '../rows'
import { wing } from '../wings/kinds'
import { bondSkills } from '../wings/rows'

export default rows(
  'WingFettersSkillCfg',
  { key: ['skillId'], points: { skillId: 'FakeSkillCfg' } },
  bondSkills(wing),
)
