// The rewards for the points of a day (活跃度).
import type { GoalRewardRow } from '../../src/activities/hall/tables'
import { ITEM } from '../items/ids'
import { rows } from '../rows'

/** The rewards by points. Each is a mark on the bar of the window. */
const rewards: [score: number, items: GoalRewardRow['itemId']][] = [
  [10, [[ITEM.purse, '1']]],
  [30, [[ITEM.insightPill, '1']]],
  [
    50,
    [
      [ITEM.purse, '2'],
      [ITEM.revivalPearl, '1'],
    ],
  ],
  [
    80,
    [
      [ITEM.insightPill, '2'],
      [ITEM.spiritPearl, '2'],
    ],
  ],
  [
    100,
    [
      [ITEM.purse, '4'],
      [ITEM.insightPill, '2'],
      [ITEM.revivalPearl, '1'],
    ],
  ],
]

export default rows(
  'HuoyueduRewardCfg',
  { references: { itemId: 'ItemCfg' } },
  rewards.map(([score, itemId], i) => ({ id: i + 1, score, itemId })),
)
