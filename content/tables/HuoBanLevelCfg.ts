import { levels } from '../character/partners'
import { rows } from '../rows'

export default rows('HuoBanLevelCfg', { key: ['lv'], references: { needItem: 'ItemCfg' } }, levels)
