// What the investments of gods and demons (神魔投资) pay back.
import { tiersOfGods } from '../activities/plans/investments'
import { rows } from '../rows'

export default rows('SMTouziIdCfg', { references: { awardMagicPars: 'ItemCfg' } }, tiersOfGods)
