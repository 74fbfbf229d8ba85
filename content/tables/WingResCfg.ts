// The look of wings (翅膀) on each tier.
import { wing } from '../character/wings/kinds'
import { modelRows } from '../character/wings/rows'
import { rows } from '../rows'

export default rows('WingResCfg', { key: ['type'] }, modelRows(wing))
