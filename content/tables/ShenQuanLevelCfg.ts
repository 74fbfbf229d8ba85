// What each piece of the regalia (神权) gives at each level, and what the next level costs.
import { levelRows } from '../cultivation/authority'
import { rows } from '../rows'

export default rows(
  'ShenQuanLevelCfg',
  { key: ['type', 'place', 'level'], references: { equipID: 'EquipCfg', items: ['ItemCfg', 'EquipCfg'] } },
  levelRows,
)
