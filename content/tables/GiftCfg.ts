import { gifts } from '../activities'
import { rows } from '../rows'

export default rows('GiftCfg', gifts)
