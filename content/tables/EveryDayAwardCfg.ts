import { daily } from '../bosses/skyTower'
import { rows } from '../rows'

export default rows(
  'EveryDayAwardCfg',
  { key: ['index'], references: { reward: 'ItemCfg' } },
  daily.map(({ from, to, reward }) => ({ index: `${from}-${to}`, reward })),
)
