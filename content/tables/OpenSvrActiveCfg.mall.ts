import { rows } from '../rows'
import { mall } from '../shop/mall'

export default rows('OpenSvrActiveCfg', [mall])
