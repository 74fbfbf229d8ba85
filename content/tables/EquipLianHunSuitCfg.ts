import { togetherOf } from '../forging/divineSlots'
import { rows } from '../rows'

export default rows(
  'EquipLianHunSuitCfg',
  { key: ['weiDu', 'lv'] },
  togetherOf('so_shenmofumo', 'mingZhongValue'),
)
