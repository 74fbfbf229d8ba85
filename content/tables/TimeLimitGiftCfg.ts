// The gifts that are offered for a short time after a player reaches a level (限时惊喜).
import { surprises } from '../activities/plans/surprises'
import { rows } from '../rows'

export default rows('TimeLimitGiftCfg', { references: { itemId: 'ItemCfg' } }, surprises)
