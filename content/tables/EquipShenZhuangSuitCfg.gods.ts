import { togetherOf } from '../forging/divineSlots'
import { rows } from '../rows'

export default rows(
  'EquipShenZhuangSuitCfg',
  { key: ['weiDu', 'lv'] },
  togetherOf('so_shenmozhuzai', 'baoJiRate'),
)
