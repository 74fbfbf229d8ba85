import { suits } from '../codex'
import { rows } from '../rows'

export default rows('TuJianSuitCfg', suits)
