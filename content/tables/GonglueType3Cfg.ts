// The lists of bosses' drops in the guide (攻略).
import { bossFinds } from '../activities/guide'
import { rows } from '../rows'

export default rows(
  'GonglueType3Cfg',
  { references: { items: { to: 'ItemCfg', ids: items => items.flat() } } },
  bossFinds,
)
