import { planTiers } from '../activities/investments'
import { rows } from '../rows'

export default rows('TouziIdCfg', { points: { awardMagicPars: 'ItemCfg' } }, planTiers(false))
