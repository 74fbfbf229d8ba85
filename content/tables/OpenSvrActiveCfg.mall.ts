import { mall } from '../mall'
import { rows } from '../rows'

export default rows('OpenSvrActiveCfg', [mall])
