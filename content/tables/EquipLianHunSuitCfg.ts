// The bonuses when the whole gear of gods and demons has reached a level of enchanting (神铸附魔).
import { slotBonuses } from '../forging/divineSlots'
import { rows } from '../rows'

export default rows(
  'EquipLianHunSuitCfg',
  { key: ['weiDu', 'lv'] },
  slotBonuses('so_shenmofumo', 'mingZhongValue'),
)
