import { suits } from '../cultivation/authority'
import { rows } from '../rows'

export default rows(
  'FakeSkillCfg',
  suits.map(({ fakeSkill: id, name, icon, desc }) => ({ id, name, icon, desc })),
)
