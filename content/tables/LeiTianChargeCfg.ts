import { sponsorDays } from '../activities/plans/sponsorship'
import { rows } from '../rows'

export default rows(
  'LeiTianChargeCfg',
  { key: ['twoID'], points: { awardMagicPars: 'ItemCfg' } },
  sponsorDays,
)
