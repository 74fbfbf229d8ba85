// The look of fabao (法宝) on each tier.
import { fabao } from '../character/wings/kinds'
import { modelRows } from '../character/wings/rows'
import { rows } from '../rows'

export default rows('FabaoResCfg', { key: ['type'] }, modelRows(fabao))
