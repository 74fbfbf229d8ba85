// The bonuses when all cards of a grade have reached a level (图鉴套装).
import { suits } from '../cultivation/codex'
import { rows } from '../rows'

export default rows('TuJianSuitCfg', suits)
