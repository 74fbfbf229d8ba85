// The prizes for reaching a tier in the league for three against three (问鼎天下).
import { leaguePrizes } from '../pvp/arenas'
import { rows } from '../rows'

export default rows(
  'Battle3v3LvRewardCfg',
  { key: ['rank', 'level'], references: { reward: 'ItemCfg', rewards: 'ItemCfg' } },
  leaguePrizes,
)
