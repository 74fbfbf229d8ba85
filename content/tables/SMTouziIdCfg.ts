import { planTiers } from '../activities/plans/investments'
import { rows } from '../rows'

export default rows(
  'SMTouziIdCfg',
  { references: { awardMagicPars: 'ItemCfg' } },
  planTiers({ ofGods: true }),
)
