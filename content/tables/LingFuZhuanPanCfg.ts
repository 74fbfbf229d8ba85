// The prizes of the wheel for recharges (灵符转盘).
import { recharge } from '../events/wheels'
import { rows } from '../rows'

export default rows(
  'LingFuZhuanPanCfg',
  { references: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  recharge.rows,
)
