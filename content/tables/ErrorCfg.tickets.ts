import { rows } from '../rows'

export default rows('ErrorCfg', [{ id: 'e_map_rule', code: 9101, value: '进入此地需p{0}' }])
