// The bonuses when the whole gear of gods and demons has reached a level of infusing (神铸附灵).
import { slotBonuses } from '../forging/divineSlots'
import { rows } from '../rows'

export default rows(
  'EquipCuiLianSultCfg',
  { key: ['weiDu', 'lv'] },
  slotBonuses('so_shenmofuling', 'shanBiValue'),
)
