import { things } from '../activities/guide'
import { rows } from '../rows'

export default rows('GonglueType2Cfg', { points: { item: 'ItemCfg' } }, things)
