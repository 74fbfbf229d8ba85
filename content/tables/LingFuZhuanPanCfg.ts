import { rows } from '../rows'
import { recharge } from '../wheels'

export default rows(
  'LingFuZhuanPanCfg',
  { points: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  recharge.rows,
)
