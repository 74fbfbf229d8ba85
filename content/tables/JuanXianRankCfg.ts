import { rows } from '../rows'
import { giftRanks } from '../wars'

export default rows(
  'JuanXianRankCfg',
  giftRanks.map((row, i) => ({ id: i + 1, ...row })),
)
