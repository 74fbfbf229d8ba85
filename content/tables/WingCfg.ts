// The stars of wings (翅膀), with the price of the next one.
import { wing } from '../character/wings/kinds'
import { ladder } from '../character/wings/rows'
import { rows } from '../rows'

export default rows('WingCfg', { key: ['type', 'star'], references: { needItem: 'ItemCfg' } }, ladder(wing))
