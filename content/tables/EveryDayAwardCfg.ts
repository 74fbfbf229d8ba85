import { rows } from '../rows'
import { daily } from '../skyTower'

export default rows(
  'EveryDayAwardCfg',
  { key: ['index'], points: { reward: 'ItemCfg' } },
  daily.map(({ from, to, reward }) => ({ index: `${from}-${to}`, reward })),
)
