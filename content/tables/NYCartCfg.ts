import { goodsRows } from '../newYear'
import { rows } from '../rows'

export default rows('NYCartCfg', { points: { itemId: 'ItemCfg' } }, goodsRows)
