import { togetherOf } from '../forging/divineSlots'
import { rows } from '../rows'

export default rows(
  'EquipCuiLianSultCfg',
  { key: ['weiDu', 'lv'] },
  togetherOf('so_shenmofuling', 'shanBiValue'),
)
