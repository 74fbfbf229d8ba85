// The daily reward of the sky tower (通天塔), by the number of cleared layers.
import { daily } from '../bosses/skyTower'
import { rows } from '../rows'

export default rows(
  'EveryDayAwardCfg',
  { key: ['index'], references: { reward: 'ItemCfg' } },
  daily.map(({ from, to, reward }) => ({ index: `${from}-${to}`, reward })),
)
