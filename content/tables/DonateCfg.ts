// The prizes for donating equipment (装备捐献).
import { maxScore } from '../../src/items/donation/rules'
import { coins } from '../progression'
import { rows } from '../rows'

// "_" before an id means that the item can be traded
export default rows(
  'DonateCfg',
  {
    key: () => maxScore,
    references: { itemMsg: { to: 'ItemCfg', ids: things => things.map(([id]) => id.replace('_', '')) } },
  },
  [
    {
      itemMsg: [
        ['_280101', coins(10, 45)],
        ['_250203', 3],
        ['_20021', 1],
        ['_290302', 5],
      ],
    },
  ],
)
