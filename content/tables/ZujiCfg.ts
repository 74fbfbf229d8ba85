// The stars of footprints (足迹), with the price of the next one.
import { ladder, prints } from '../character/auras'
import { rows } from '../rows'

export default rows('ZujiCfg', { key: ['star'], references: { needItem: 'ItemCfg' } }, ladder(prints))
