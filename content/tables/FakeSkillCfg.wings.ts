import { rows } from '../rows'
import { kinds } from '../wings/kinds'
import { skillsOf } from '../wings/rows'

export default rows(
  'FakeSkillCfg',
  kinds.flatMap(skillsOf).map(({ id, name, desc, icon, magic }) => ({
    id,
    name,
    desc,
    icon,
    lv: 1,
    magic: Object.keys(magic),
    magicPars: Object.values(magic),
  })),
)
