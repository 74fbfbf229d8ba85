// The goods of the New Year's shopping cart (年货购物车).
import { goodsRows } from '../events/newYear'
import { rows } from '../rows'

export default rows('NYCartCfg', { references: { itemId: 'ItemCfg' } }, goodsRows)
