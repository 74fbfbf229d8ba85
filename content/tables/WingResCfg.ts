import { rows } from '../rows'
import { wing } from '../wings/kinds'
import { looks } from '../wings/rows'

export default rows('WingResCfg', { key: ['type'] }, looks(wing))
