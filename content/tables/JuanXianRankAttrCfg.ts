import { rows } from '../rows'
import { giftTiers } from '../wars'

export default rows(
  'JuanXianRankAttrCfg',
  giftTiers.map((row, i) => ({ id: i + 1, ...row })),
)
