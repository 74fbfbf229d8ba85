// The name and description of the buff from a full set of zodiac pieces (生肖).
import { setBuffs, setSkills } from '../items/setSkills'
import { gearSets } from '../items/sets'
import { rows } from '../rows'

export default rows(
  'BuffWordsCfg',
  { references: { id: 'BuffCfg' } },
  gearSets.zodiac.tiers.map((_, i) => ({
    id: setBuffs.stars(i + 1),
    name: setSkills.stars.name,
    desc2: `攻击提高${Math.round(setSkills.stars.gain(i + 1) * 100)}%`,
  })),
)
