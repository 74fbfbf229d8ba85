import { STEP, tiers } from '../arenas'
import { rows } from '../rows'

export default rows(
  'BattleLvCfg',
  tiers.map((tier, i) => ({ ...tier, score: STEP, next: tiers[i + 1]?.id ?? '' })),
)
