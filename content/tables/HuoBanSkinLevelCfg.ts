import { skinLevels } from '../character/partners'
import { rows } from '../rows'

export default rows(
  'HuoBanSkinLevelCfg',
  { key: ['id', 'lv'], references: { needItem: 'ItemCfg' } },
  skinLevels,
)
