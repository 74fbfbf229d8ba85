import { sponsorDays } from '../activities/sponsorship'
import { rows } from '../rows'

export default rows(
  'LeiTianChargeCfg',
  { key: ['twoID'], points: { awardMagicPars: 'ItemCfg' } },
  sponsorDays,
)
