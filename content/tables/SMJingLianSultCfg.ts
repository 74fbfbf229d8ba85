import { togetherOf } from '../forging/divineSlots'
import { rows } from '../rows'

export default rows(
  'SMJingLianSultCfg',
  togetherOf('so_shenmojinglian', 'mingZhongValue').map((stage, i) => ({ id: i + 1, ...stage })),
)
