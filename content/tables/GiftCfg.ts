import { gifts } from '../activities/rows'
import { rows } from '../rows'

export default rows('GiftCfg', gifts)
