// The bonuses when the whole gear of gods and demons has reached a level of refining (神铸精炼).
import { slotBonuses } from '../forging/divineSlots'
import { rows } from '../rows'

export default rows(
  'SMJingLianSultCfg',
  slotBonuses('so_shenmojinglian', 'mingZhongValue').map((stage, i) => ({ id: i + 1, ...stage })),
)
