// The goods that the New Year's shop (年货商城) sells for lucky bags.
import { luckyRows } from '../events/newYear'
import { rows } from '../rows'

export default rows('NYShopCfg', { references: { itemId: 'ItemCfg', cost: 'ItemCfg' } }, luckyRows)
