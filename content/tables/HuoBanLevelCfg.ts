import { levels } from '../character/partners'
import { rows } from '../rows'

export default rows('HuoBanLevelCfg', { key: ['lv'], points: { needItem: 'ItemCfg' } }, levels)
