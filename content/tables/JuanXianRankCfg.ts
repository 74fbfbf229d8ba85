// What the ranks of donations for the siege (沙城捐献) give.
import { giftRanks } from '../pvp/wars'
import { rows } from '../rows'

export default rows(
  'JuanXianRankCfg',
  // the first rank gives most, so the rows aren't levels
  { levels: false },
  giftRanks.map((row, i) => ({ id: i + 1, ...row })),
)
