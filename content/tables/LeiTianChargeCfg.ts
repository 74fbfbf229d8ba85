// The rewards for sponsoring on a number of days (累天赞助).
import { sponsorDays } from '../activities/plans/sponsorship'
import { rows } from '../rows'

export default rows(
  'LeiTianChargeCfg',
  { key: ['twoID'], references: { awardMagicPars: 'ItemCfg' } },
  sponsorDays,
)
