import { rows } from '../rows'
import { wing } from '../wings/kinds'
import { ladder } from '../wings/rows'

export default rows('WingCfg', { key: ['type', 'star'], points: { needItem: 'ItemCfg' } }, ladder(wing))
