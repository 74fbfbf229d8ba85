import { luckyRows } from '../events/newYear'
import { rows } from '../rows'

export default rows('NYShopCfg', { references: { itemId: 'ItemCfg', cost: 'ItemCfg' } }, luckyRows)
