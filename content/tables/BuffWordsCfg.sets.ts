import { rows } from '../rows'
import { setBuffs, setSkills } from '../setSkills'
import { gearSets } from '../sets'

export default rows(
  'BuffWordsCfg',
  { points: { id: 'BuffCfg' } },
  gearSets.zodiac.tiers.map((_, i) => ({
    id: setBuffs.stars(i + 1),
    name: setSkills.stars.name,
    desc2: `攻击提高${Math.round(setSkills.stars.gain(i + 1) * 100)}%`,
  })),
)
