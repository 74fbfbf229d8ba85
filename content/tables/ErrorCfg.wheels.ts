import { rows } from '../rows'

export default rows('ErrorCfg', [{ id: 'e_draws', code: 291, value: '抽奖次数不足' }])
