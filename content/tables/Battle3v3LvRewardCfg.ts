import { leaguePrizes } from '../pvp/arenas'
import { rows } from '../rows'

export default rows(
  'Battle3v3LvRewardCfg',
  { key: ['rank', 'level'], references: { reward: 'ItemCfg', rewards: 'ItemCfg' } },
  leaguePrizes,
)
