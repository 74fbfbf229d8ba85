// The prizes for reaching a tier in the league for duels and battles (巅峰战场).
import { leaguePrizes } from '../pvp/arenas'
import { rows } from '../rows'

export default rows(
  'BattleLvRewardCfg',
  { key: ['rank', 'level'], references: { reward: 'ItemCfg', rewards: 'ItemCfg' } },
  leaguePrizes,
)
