// The bonus of the lotus child's set (哪吒套装): ten pieces of a tier teach a level of its skill.
import { setSkills } from '../items/setSkills'
import { gearSets, piecesOf } from '../items/sets'
import { rows } from '../rows'

const set = gearSets.nezha
const { id, power } = setSkills.lotus

export default rows(
  'WuShengSultCfg',
  { references: { equips: 'EquipCfg', skillid: 'SkillCfg' } },
  set.tiers.map((_, i) => ({
    id: String(i + 1),
    equipLevel: i + 1,
    position: [...set.pieces.keys()],
    equips: piecesOf(set, i + 1),
    skillid: `${id}${String(i + 1).padStart(3, '0')}`,
    skillDesc: `三昧真火重创身周的敌人，伤害为攻击的${Math.round(power(i + 1) * 100)}%，并使其灼烧4秒`,
  })),
)
