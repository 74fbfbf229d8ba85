import { goodsRows } from '../events/newYear'
import { rows } from '../rows'

export default rows('NYCartCfg', { references: { itemId: 'ItemCfg' } }, goodsRows)
