import { luckyRows } from '../events/newYear'
import { rows } from '../rows'

export default rows('NYShopCfg', { points: { itemId: 'ItemCfg', cost: 'ItemCfg' } }, luckyRows)
