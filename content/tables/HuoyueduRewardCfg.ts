import type { GoalRewardRow } from '../../src/activities/hall/tables'
import { rows } from '../rows'

const [PURSE, LESSON, REVIVAL, PEARL] = ['290701', '290601', '20021', '250203']

/** The marks on the bar of the window. */
const rewards: [score: number, items: GoalRewardRow['itemId']][] = [
  [10, [[PURSE, '1']]],
  [30, [[LESSON, '1']]],
  [
    50,
    [
      [PURSE, '2'],
      [REVIVAL, '1'],
    ],
  ],
  [
    80,
    [
      [LESSON, '2'],
      [PEARL, '2'],
    ],
  ],
  [
    100,
    [
      [PURSE, '4'],
      [LESSON, '2'],
      [REVIVAL, '1'],
    ],
  ],
]

export default rows(
  'HuoyueduRewardCfg',
  { references: { itemId: 'ItemCfg' } },
  rewards.map(([score, itemId], i) => ({ id: i + 1, score, itemId })),
)
