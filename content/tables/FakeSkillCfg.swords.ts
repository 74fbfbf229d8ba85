// The skills of the supreme plan's swords (霸服神剑) and the ring of speed. Players read about them, but never cast them.
import { skillOf, swords } from '../activities/plans/swords'
import { rows } from '../rows'
import { swiftness } from '../shop/speedRing'

export default rows(
  'FakeSkillCfg',
  [
    ...swords.map(({ item, skill, ...sword }) => ({ ...sword, id: skillOf(item), name: skill })),
    swiftness,
  ].map(({ id, name, desc, icon, magic }) => ({
    id,
    name,
    desc,
    icon,
    lv: 1,
    magic: Object.keys(magic),
    magicPars: Object.values(magic),
  })),
)
