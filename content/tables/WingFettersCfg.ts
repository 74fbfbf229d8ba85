// The bonds between wings (翅膀羁绊): what each member gives at each level.
import { wing } from '../character/wings/kinds'
import { bondRows } from '../character/wings/rows'
import { rows } from '../rows'

export default rows(
  'WingFettersCfg',
  { key: ['type', 'subtype', 'star'], references: { needItem: 'ItemCfg', skinlimit: 'WingSkinCfg' } },
  bondRows(wing),
)
