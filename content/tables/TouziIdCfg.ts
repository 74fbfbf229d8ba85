import { planTiers } from '../activities/plans/investments'
import { rows } from '../rows'

export default rows('TouziIdCfg', { references: { awardMagicPars: 'ItemCfg' } }, planTiers())
