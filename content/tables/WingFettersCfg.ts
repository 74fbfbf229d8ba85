import { wing } from '../character/wings/kinds'
import { bonds } from '../character/wings/rows'
import { rows } from '../rows'

export default rows(
  'WingFettersCfg',
  { key: ['type', 'subtype', 'star'], references: { needItem: 'ItemCfg', skinlimit: 'WingSkinCfg' } },
  bonds(wing),
)
