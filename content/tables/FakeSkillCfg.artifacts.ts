// The skills of the immortal artifacts (仙器). Players read about such skills, but never cast them.
import { artifacts, skillId } from '../forging/artifacts'
import { rows } from '../rows'

export default rows(
  'FakeSkillCfg',
  artifacts.map(({ skill: { name, desc, icon, magic } }, i) => ({
    id: skillId(i + 1),
    name,
    desc,
    icon,
    lv: 1,
    magic: Object.keys(magic),
    magicPars: Object.values(magic),
  })),
)
