// Result codes of the New Year festival (新春佳节).
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_cart', code: 292, value: '购物车还是空的，先挑几样年货吧' },
  { id: 'e_stock', code: 293, value: '库存不足' },
  { id: 'e_calls', code: 294, value: '召唤次数不足' },
])
