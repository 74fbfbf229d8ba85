import { things } from '../activities/guide'
import { rows } from '../rows'

export default rows('GonglueType2Cfg', { references: { item: 'ItemCfg' } }, things)
