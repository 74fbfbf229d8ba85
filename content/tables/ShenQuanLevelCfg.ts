import { levelRows } from '../cultivation/authority'
import { rows } from '../rows'

export default rows(
  'ShenQuanLevelCfg',
  { key: ['type', 'place', 'level'], references: { equipID: 'EquipCfg', items: ['ItemCfg', 'EquipCfg'] } },
  levelRows,
)
