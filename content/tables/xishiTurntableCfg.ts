// The prizes of the rare wheel (稀世转盘).
import { rare } from '../events/wheels'
import { rows } from '../rows'

export default rows(
  'xishiTurntableCfg',
  { references: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  rare.rows,
)
