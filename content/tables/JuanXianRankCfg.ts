import { giftRanks } from '../pvp/wars'
import { rows } from '../rows'

export default rows(
  'JuanXianRankCfg',
  // the first place is the best
  { levels: false },
  giftRanks.map((row, i) => ({ id: i + 1, ...row })),
)
