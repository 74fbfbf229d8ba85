import { leaguePrizes } from '../pvp/arenas'
import { rows } from '../rows'

export default rows(
  'Battle3v3LvRewardCfg',
  { key: ['rank', 'level'], points: { reward: 'ItemCfg', rewards: 'ItemCfg' } },
  leaguePrizes,
)
