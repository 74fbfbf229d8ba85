import { materials } from '../materials'
import { rows } from '../rows'
import { item } from './ItemCfg'

export default rows(
  'ItemCfg',
  { key: ['itemId'] },
  Object.values(materials).map(({ id, name, icon, quality, desc, more }) =>
    item(id, name, icon, { quality, canUse: 0, stack: 999, desc, ...more }),
  ),
)
