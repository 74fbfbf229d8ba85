import { ladder, prints } from '../character/auras'
import { rows } from '../rows'

export default rows('ZujiCfg', { key: ['star'], references: { needItem: 'ItemCfg' } }, ladder(prints))
