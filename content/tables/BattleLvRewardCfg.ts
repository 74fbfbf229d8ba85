import { leaguePrizes } from '../pvp/arenas'
import { rows } from '../rows'

export default rows(
  'BattleLvRewardCfg',
  { key: ['rank', 'level'], references: { reward: 'ItemCfg', rewards: 'ItemCfg' } },
  leaguePrizes,
)
