// The stars of fabao (法宝), with the price of the next one.
import { fabao } from '../character/wings/kinds'
import { ladder } from '../character/wings/rows'
import { rows } from '../rows'

export default rows('FabaoCfg', { key: ['type', 'star'], references: { needItem: 'ItemCfg' } }, ladder(fabao))
