import { dailyBags } from '../activities/sponsorship'
import { rows } from '../rows'

export default rows('DayChargeCfg', { points: { awardMagicPars: 'ItemCfg' } }, dailyBags)
