import { suits } from '../cultivation/codex'
import { rows } from '../rows'

export default rows('TuJianSuitCfg', suits)
