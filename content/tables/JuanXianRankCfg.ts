import { rows } from '../rows'
import { giftRanks } from '../wars'

export default rows(
  'JuanXianRankCfg',
  // the first place is the best
  { levels: false },
  giftRanks.map((row, i) => ({ id: i + 1, ...row })),
)
