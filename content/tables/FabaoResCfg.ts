import { rows } from '../rows'
import { fabao } from '../wings/kinds'
import { looks } from '../wings/rows'

export default rows('FabaoResCfg', { key: ['type'] }, looks(fabao))
