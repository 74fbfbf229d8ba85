// The result code of the gifts for VIP levels.
import { rows } from '../rows'

export default rows('ErrorCfg', [{ id: 'e_vip_last', code: 782, value: '请先购买上一级礼包' }])
