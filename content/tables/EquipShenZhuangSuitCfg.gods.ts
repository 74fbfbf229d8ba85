// The bonuses when the whole gear of gods and demons has reached a level of dominion (神铸主宰).
import { slotBonuses } from '../forging/divineSlots'
import { rows } from '../rows'

export default rows(
  'EquipShenZhuangSuitCfg',
  { key: ['weiDu', 'lv'] },
  slotBonuses('so_shenmozhuzai', 'baoJiRate'),
)
