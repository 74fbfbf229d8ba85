import { lists } from '../activities/guide'
import { rows } from '../rows'

export default rows(
  'GonglueType3Cfg',
  { points: { items: { to: 'ItemCfg', ids: items => items.flat() } } },
  lists,
)
