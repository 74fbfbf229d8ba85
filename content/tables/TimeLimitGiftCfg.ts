import { surprises } from '../activities/surprises'
import { rows } from '../rows'

export default rows('TimeLimitGiftCfg', { points: { itemId: 'ItemCfg' } }, surprises)
