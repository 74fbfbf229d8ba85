// Result codes of the shop (商城).
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_shop_day', code: 522, value: '开服时间未达到' },
  { id: 'e_shop_level', code: 523, value: '人物等级未达到' },
  { id: 'e_shop_today', code: 524, value: '今日购买次数不足' },
  { id: 'e_shop_ever', code: 525, value: '终身购买次数不足' },
  { id: 'e_shop_all', code: 526, value: '全服剩余数量不足' },
  { id: 'e_price', code: 528, value: '价格已变为p{0}，请确认后再购买' },
])
