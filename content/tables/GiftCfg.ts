// The gifts that are sold for money.
import { gifts } from '../activities/rows'
import { rows } from '../rows'

export default rows('GiftCfg', gifts)
