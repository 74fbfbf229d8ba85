// What donations for the siege (沙城捐献) give a player, by their total.
import { giftTiers } from '../pvp/wars'
import { rows } from '../rows'

export default rows(
  'JuanXianRankAttrCfg',
  giftTiers.map((row, i) => ({ id: i + 1, ...row })),
)
