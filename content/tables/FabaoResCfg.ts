// The look of fabao (法宝) on each tier.
import { fabao } from '../character/wings/kinds'
import { looks } from '../character/wings/rows'
import { rows } from '../rows'

export default rows('FabaoResCfg', { key: ['type'] }, looks(fabao))
