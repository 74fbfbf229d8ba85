// The name and description of the buff while player and partner are fused (合体).
import { fusion, fusionLevels } from '../character/partners'
import { rows } from '../rows'

export default rows(
  'BuffWordsCfg',
  { references: { id: 'BuffCfg' } },
  fusionLevels.map(lv => ({
    id: fusion.buff(lv),
    name: fusion.name,
    desc2: `与伙伴合为一体，攻击提高${fusion.attack(lv)}%`,
  })),
)
