// The ladder of gifts (超值豪礼): each step needs a higher total of recharges.
import { ladder } from '../activities/plans/swords'
import { rows } from '../rows'

export default rows(
  'ChaoZhiCfg',
  { key: ['gear'], references: { rebate_item: ['ItemCfg', 'EquipCfg'] } },
  ladder,
)
