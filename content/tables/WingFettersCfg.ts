import { rows } from '../rows'
import { wing } from '../wings/kinds'
import { bonds } from '../wings/rows'

export default rows(
  'WingFettersCfg',
  { key: ['type', 'subtype', 'star'], points: { needItem: 'ItemCfg', skinlimit: 'WingSkinCfg' } },
  bonds(wing),
)
