import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_lot_gone', code: 831, value: '该物品已售出或已下架' },
  { id: 'e_lot_own', code: 832, value: '无法购买自己上架的物品' },
  { id: 'e_lot_count', code: 833, value: '该物品的数量不足' },
  { id: 'e_lot_first', code: 834, value: '您已是最高竞价者，无需重新竞价' },
  { id: 'e_lot_low', code: 835, value: '出价金额必须大于当前竞价' },
  { id: 'e_lot_bid', code: 836, value: '已有人出价，无法下架' },
])
