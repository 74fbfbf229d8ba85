// What the gear of gods and demons gives at each level of refining (神铸精炼), and what the next level costs.
import { GODS, levelsOf } from '../forging/divineSlots'
import { materialOf } from '../materials'
import { rows } from '../rows'

export default rows(
  'SMJingLianCfg',
  {
    key: ['weiDu', 'part', 'id'],
    references: { cumd: { to: 'ItemCfg', ids: cost => [cost.split(',')[0] ?? ''] } },
  },
  levelsOf('so_shenmojinglian').map(({ next, ...level }) => ({
    weiDu: GODS,
    ...level,
    ...(next && { money: next.coins, cumd: `${materialOf('so_shenmojinglian')},${next.pieces}` }),
  })),
)
