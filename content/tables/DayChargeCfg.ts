// The packs of the daily sponsorship (每日赞助).
import { dailyBags } from '../activities/plans/sponsorship'
import { rows } from '../rows'

export default rows('DayChargeCfg', { references: { awardMagicPars: 'ItemCfg' } }, dailyBags)
