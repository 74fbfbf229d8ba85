// The buff while player and partner are fused (合体), one for each level.
import { BUFFTAG } from '../../src/config/enums'
import { fusion, fusionLevels } from '../character/partners'
import { rows } from '../rows'

/** The effect of a white light around the player. */
const LIGHT = 317002
const { EFFECT, COLOR, MAX } = BUFFTAG
const pars = Array.from({ length: MAX }, (_, tag) => ({ [EFFECT]: LIGHT, [COLOR]: 0xd8ecff })[tag] ?? 0)

export default rows(
  'BuffCfg',
  { references: { id: 'BuffWordsCfg' } },
  fusionLevels.map(lv => ({
    id: fusion.buff(lv),
    icon: fusion.icon,
    showToOther: 1 as const,
    showlv: 3,
    attack: fusion.attack(lv) / 100,
    pars,
  })),
)
