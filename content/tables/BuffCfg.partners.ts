// The buff while player and partner are fused (合体), one for each level.
import { BUFFTAG } from '../../src/config/enums'
import type { Row } from '../../src/config/tables'
import { fusion, fusionLevels } from '../character/partners'
import { rows } from '../rows'
import { tags } from './BuffCfg'

/** The effect of a white light around the player. */
const LIGHT = 317002
const pars = tags({ [BUFFTAG.EFFECT]: LIGHT, [BUFFTAG.COLOR]: 0xd8ecff })

export default rows(
  'BuffCfg',
  { references: { id: 'BuffWordsCfg' } },
  fusionLevels.map(
    (lv): Row<'BuffCfg'> => ({
      id: fusion.buff(lv),
      icon: fusion.icon,
      showToOther: 1,
      showlv: 3,
      attack: fusion.attack(lv) / 100,
      pars,
    }),
  ),
)
