// The levels of each skin of the partner (伙伴幻化), with the price of the next one.
import { skinLevels } from '../character/partners'
import { rows } from '../rows'

export default rows(
  'HuoBanSkinLevelCfg',
  { key: ['id', 'lv'], references: { needItem: 'ItemCfg' } },
  skinLevels,
)
