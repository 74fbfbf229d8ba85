import { lists } from '../activities/guide'
import { rows } from '../rows'

export default rows(
  'GonglueType3Cfg',
  { references: { items: { to: 'ItemCfg', ids: items => items.flat() } } },
  lists,
)
