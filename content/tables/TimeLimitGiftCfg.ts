import { surprises } from '../activities/plans/surprises'
import { rows } from '../rows'

export default rows('TimeLimitGiftCfg', { references: { itemId: 'ItemCfg' } }, surprises)
