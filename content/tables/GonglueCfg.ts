import { entries } from '../guide'
import { rows } from '../rows'

export default rows('GonglueCfg', entries)
