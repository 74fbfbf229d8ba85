import { rows } from '../rows'
import { fabao } from '../wings/kinds'
import { ladder } from '../wings/rows'

export default rows('FabaoCfg', { key: ['type', 'star'], points: { needItem: 'ItemCfg' } }, ladder(fabao))
