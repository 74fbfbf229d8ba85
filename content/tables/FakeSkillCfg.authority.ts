// The skills for collecting the regalia of a realm (神权). Players read about such skills, but never cast them.
import { suits } from '../cultivation/authority'
import { rows } from '../rows'

export default rows(
  'FakeSkillCfg',
  suits.map(({ fakeSkill: id, name, icon, desc }) => ({ id, name, icon, desc })),
)
