import { rows } from '../rows'
import { treasure } from '../wheels'

export default rows(
  'TianDiBaoZangTurntableCfg',
  { points: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  treasure.rows,
)
