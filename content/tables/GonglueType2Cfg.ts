// The lists of materials in the guide (攻略).
import { materialGuide } from '../activities/guide'
import { rows } from '../rows'

export default rows('GonglueType2Cfg', { references: { item: 'ItemCfg' } }, materialGuide)
