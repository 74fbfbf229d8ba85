// The skills of wings and fabao (翅膀, 法宝) and their bonds. Players read about such skills, but never cast them.
import { kinds } from '../character/wings/kinds'
import { skillsOf } from '../character/wings/rows'
import { rows } from '../rows'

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
