// The prizes at the end of a season of duels and battles (巅峰战场), by rank.
import { seasonPrizes } from '../pvp/arenas'
import { rows } from '../rows'

export default rows(
  'BattleSeasonRewardCfg',
  { key: ['rank'], references: { reward: 'ItemCfg' } },
  seasonPrizes,
)
