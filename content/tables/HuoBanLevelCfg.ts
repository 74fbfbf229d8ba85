// The levels of the partner (伙伴), with the price of the next one.
import { levels } from '../character/partners'
import { rows } from '../rows'

export default rows('HuoBanLevelCfg', { key: ['lv'], references: { needItem: 'ItemCfg' } }, levels)
