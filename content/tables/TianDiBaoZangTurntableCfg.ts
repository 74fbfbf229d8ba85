// The prizes of the wheel for treasure hunts (天帝宝藏转盘).
import { treasure } from '../events/wheels'
import { rows } from '../rows'

export default rows(
  'TianDiBaoZangTurntableCfg',
  { references: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  treasure.rows,
)
