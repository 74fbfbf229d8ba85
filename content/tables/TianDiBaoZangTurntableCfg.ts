import { treasure } from '../events/wheels'
import { rows } from '../rows'

export default rows(
  'TianDiBaoZangTurntableCfg',
  { points: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  treasure.rows,
)
