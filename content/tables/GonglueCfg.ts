import { entries } from '../activities/guide'
import { rows } from '../rows'

export default rows('GonglueCfg', entries)
