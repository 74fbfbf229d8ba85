import { ring, skillOf, swords } from '../activities/swords'
import { rows } from '../rows'

export default rows(
  'FakeSkillCfg',
  [...swords, ring].map(({ item, skill, desc, icon, magic }) => ({
    id: skillOf(item),
    name: skill,
    desc,
    icon,
    lv: 1,
    magic: Object.keys(magic),
    magicPars: Object.values(magic),
  })),
)
