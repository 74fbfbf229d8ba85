import { rows } from '../rows'
import { rare } from '../wheels'

export default rows(
  'xishiTurntableCfg',
  { points: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  rare.rows,
)
