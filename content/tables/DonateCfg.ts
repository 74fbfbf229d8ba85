import { maxScore } from '../../src/items/donation/rules'
import { coins } from '../progression'
import { rows } from '../rows'

export default rows('DonateCfg', { key: () => maxScore, points: { itemMsg: 'ItemCfg' } }, [
  {
    itemMsg: [
      ['280101', coins(10, 45)],
      ['250203', 3],
      ['20021', 1],
      ['290302', 5],
    ],
  },
])
