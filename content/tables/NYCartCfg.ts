import { goodsRows } from '../events/newYear'
import { rows } from '../rows'

export default rows('NYCartCfg', { points: { itemId: 'ItemCfg' } }, goodsRows)
