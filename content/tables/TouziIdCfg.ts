// What the investments (投资) and the fund of the sky tower (通天基金) pay back.
import { ordinaryTiers } from '../activities/plans/investments'
import { rows } from '../rows'

export default rows('TouziIdCfg', { references: { awardMagicPars: 'ItemCfg' } }, ordinaryTiers)
