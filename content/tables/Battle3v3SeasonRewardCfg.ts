// The prizes at the end of a season of three against three (问鼎天下), by rank.
import { seasonPrizes } from '../pvp/arenas'
import { rows } from '../rows'

export default rows(
  'Battle3v3SeasonRewardCfg',
  { key: ['rank'], references: { reward: 'ItemCfg' } },
  seasonPrizes,
)
