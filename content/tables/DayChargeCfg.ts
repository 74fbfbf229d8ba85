import { dailyBags } from '../activities/plans/sponsorship'
import { rows } from '../rows'

export default rows('DayChargeCfg', { points: { awardMagicPars: 'ItemCfg' } }, dailyBags)
