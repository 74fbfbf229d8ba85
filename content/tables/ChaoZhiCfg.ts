import { ladder } from '../activities/plans/swords'
import { rows } from '../rows'

export default rows('ChaoZhiCfg', { key: ['gear'], points: { rebate_item: ['ItemCfg', 'EquipCfg'] } }, ladder)
