// The result code of the lucky wheels (转盘).
import { rows } from '../rows'

export default rows('ErrorCfg', [{ id: 'e_draws', code: 291, value: '抽奖次数不足' }])
