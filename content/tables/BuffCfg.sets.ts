// The buff of the skill that a full set of zodiac pieces (生肖) teaches, one for each level.
import { BUFFTAG } from '../../src/config/enums'
import type { Row } from '../../src/config/tables'
import { setBuffs, setSkills } from '../items/setSkills'
import { gearSets } from '../items/sets'
import { rows } from '../rows'
import { tags } from './BuffCfg'

const { id, gain } = setSkills.stars
const pars = tags({ [BUFFTAG.COLOR]: 0xb8c8ff })

export default rows(
  'BuffCfg',
  { references: { id: 'BuffWordsCfg' } },
  gearSets.zodiac.tiers.map(
    (_, i): Row<'BuffCfg'> => ({
      id: setBuffs.stars(i + 1),
      icon: String(id),
      showToOther: 1,
      showlv: 2,
      attack: gain(i + 1),
      pars,
    }),
  ),
)
