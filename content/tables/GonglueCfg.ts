// The entries of the guide (攻略).
import { entries } from '../activities/guide'
import { rows } from '../rows'

export default rows('GonglueCfg', entries)
