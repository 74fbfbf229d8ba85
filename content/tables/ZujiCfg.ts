// The stars of footprints (足迹), with the price of the next one.
import { footprints, ladder } from '../character/auras'
import { rows } from '../rows'

export default rows('ZujiCfg', { key: ['star'], references: { needItem: 'ItemCfg' } }, ladder(footprints))
